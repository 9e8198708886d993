using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>Blurs the pictures that its camera draws into textures.</summary>
public sealed class BlurEffect : Component, IPictureEffect
{
    private static readonly ShaderProperty _direction = new("_direction");

    private Material? _blurMaterial;

    public Shader BlurShader
    {
        get => field ??= Shader.Find("Game/Blur");
        set => (field, _blurMaterial) = (value, null);
    }

    /// <summary>Pixels from one sample to the next: the more, the softer. A whole 2 would skip every other pixel and leave stripes.</summary>
    [SceneField] public float Scale { get; set; } = 1.5f;

    public void Apply(IGraphics graphics, Texture from, Texture onto)
    {
        var material = _blurMaterial ??= new(BlurShader);
        var (across, down) = (new Vector4(Scale / from.Width, 0, 0, 0), new Vector4(0, Scale / from.Height, 0, 0));
        var between = new Texture("Blur", from.Width, from.Height);
        Blur(from, between, across);
        Blur(between, onto, down);
        // Once more: two small blurs look softer than a wide one.
        Blur(onto, between, across);
        Blur(between, onto, down);
        between.Release();

        void Blur(Texture picture, Texture blurred, Vector4 step)
        {
            material.Set(_direction, step);
            graphics.Paint(picture, blurred, material);
        }
    }
}
