/*
 * Builds the paw mesh and a row of materials of rising opacity once, and shares them among the
 * prints. Enabling a print starts its countdown, each frame picks the material for the time left,
 * and at zero the print raises Disappeared. It doesn't remove itself: Footprints listens to the
 * event, switches the object off and puts it into the pool, and the next enabling starts the
 * countdown anew.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Gameboard.Cats;

/// <summary>The print of one paw. It fades, and reports when it has gone.</summary>
public sealed class Footprint : Component
{
    private const int Steps = 12;

    /// <summary>Prints of about the same age share a material, so that all of them are drawn in a few batches.</summary>
    private static readonly Material[] _fading = [.. Enumerable.Range(0, Steps).Select(Faded)];
    private static readonly Mesh _paw = DrawPaw();

    private MeshRenderer _renderer = null!;
    private float _timer;

    public event Action<Footprint>? Disappeared;

    [SceneField] private float _lifeIntervalSec = 1.5f;

    protected override void OnCreated()
    {
        _renderer = Object.Get<MeshRenderer>()!;
        _renderer.Mesh = _paw;
    }

    protected override void OnEnabled()
    {
        _timer = _lifeIntervalSec;
        Fade();
    }

    protected override void OnFrame(float seconds)
    {
        // Zero marks a print that has already reported, so Disappeared is raised only once per
        // countdown.
        if (_timer == 0) return;
        _timer = MathF.Max(_timer - seconds, 0);
        Fade();
        if (_timer == 0) Disappeared?.Invoke(this);
    }

    /// <summary>
    /// Index 11 is a fresh print, and index 0 has a tint alpha of 0. With 0.75 of 1.5 seconds left,
    /// 5.5 rounds to the even 6, which gives an alpha of 6/11.
    /// </summary>
    private void Fade() => _renderer.SharedMaterial = _fading[(int)MathF.Round(_timer / _lifeIntervalSec * (_fading.Length - 1))];

    private static Material Faded(int step)
    {
        var material = Shader.Find("Game/Decal").Plain.Copy();
        material.Set(new ShaderProperty("_Tint"), Color.White.WithAlpha(step / (Steps - 1f)));
        return material;
    }

    /// <summary>A pad and four toes that point along +x, seen from -z.</summary>
    private static Mesh DrawPaw()
    {
        var mesh = new Mesh();
        Oval(mesh, new(-0.02f, 0), new(0.045f, 0.055f));
        foreach (var (along, across) in ((float, float)[])[(0.035f, -0.07f), (0.07f, -0.026f), (0.07f, 0.026f), (0.035f, 0.07f)])
            Oval(mesh, new(along, across), new(0.024f, 0.02f));
        mesh.RecalculateNormals();
        mesh.Changed();
        return mesh;
    }

    private static void Oval(Mesh mesh, Vector2 middle, Vector2 half)
    {
        const int corners = 10;
        var first = mesh.Vertices.Count;
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            mesh.Vertices.Add(new(middle.X + half.X * cos, middle.Y + half.Y * sin, 0));
            mesh.Colors.Add(new Color(0.28f, 0.22f, 0.20f, 0.5f));
            // A fan around the first corner: from the third corner on, each one closes a triangle,
            // so 10 corners give 8.
            if (i > 1) mesh.Triangles.AddRange([first, first + i, first + i - 1]);
        }
    }
}
