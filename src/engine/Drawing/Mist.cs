using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>
/// Darkness that lies over a piece of land: a veil on everything there, and clouds where it is thick. Its thickness is the alpha of
/// "_MistColor" in the material. Pieces that touch are drawn as one.
/// </summary>
public sealed class Mist : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/Mist"));
    private static readonly ShaderProperty _color = new("_MistColor");

    public Mist() => CastsShadow = false;

    /// <summary>Width and depth of each of the <see cref="Squares"/>.</summary>
    [SceneField] public Vector2 Size { get; set; } = new(10, 10);

    /// <summary>
    /// The squares under the darkness: the x and z of their centres in the object's own space.
    /// The default is a single square at the origin.
    /// </summary>
    public IReadOnlyList<Vector2> Squares { get; set; } = [Vector2.Zero];

    /// <summary>
    /// Once the darkness is thinner than this, it rolls away from the middle of the land instead of fading everywhere at once.
    /// </summary>
    public float RollsBelow { get; set; }

    public float Thickness => SharedMaterial.GetColor(_color).A;

    protected override Shader UsualShader => _shader.Value;
}
