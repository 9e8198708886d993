using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>
/// Darkness that lies over a piece of land: a veil on everything in it, and puffs where it begins. How thick it is says the
/// alpha of "_MistColor" in its material. Pieces that touch become one.
/// </summary>
public sealed class Mist : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/Mist"));
    private static readonly ShaderProperty _color = new("_MistColor");

    public Mist() => CastsShadow = false;

    /// <summary>Width and depth, with the object in the middle.</summary>
    [SceneField] public Vector2 Size { get; set; } = new(10, 10);

    public float Thickness => SharedMaterial.GetColor(_color).A;

    protected override Shader UsualShader => _shader.Value;
}
