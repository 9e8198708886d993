using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>Shows a picture that always faces the camera.</summary>
public sealed class SpriteRenderer : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/Sprite"));

    [SceneField] public Sprite? Picture { get; set; }
    [SceneField] public Color Color { get; set; } = Color.White;

    /// <summary>Width and height in the object's own units.</summary>
    [SceneField] public Vector2 Size { get; set; } = Vector2.One;

    protected override Shader UsualShader => _shader.Value;
}
