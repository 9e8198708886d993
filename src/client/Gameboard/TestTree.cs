using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Gameboard;

/// <summary>Lets the mesh below it sway in the wind like a tree: not at all at its foot, and most at its top.</summary>
public sealed class TestTree : Component
{
    /// <summary>Set this to false after the mesh has changed.</summary>
    [SceneField] public bool IsUpdated { get; set; }

    protected override void OnFrame(float seconds)
    {
        if (IsUpdated || Object.InChildren<MeshRenderer>()?.Mesh is not { } mesh) return;
        IsUpdated = true;
        var (lowest, height) = (mesh.Min.Y, mesh.Max.Y - mesh.Min.Y);
        mesh.TextureCoordinates2.Clear();
        foreach (var vertex in mesh.Vertices)
            mesh.TextureCoordinates2.Add(new(height > 0 ? Math.Clamp((vertex.Y - lowest) / height, 0, 1) : 0, 0));
        mesh.Changed();
    }
}
