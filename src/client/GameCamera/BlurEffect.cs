using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>Blurs the pictures that its camera draws into textures.</summary>
public sealed class BlurEffect : Component, IPictureEffect
{
    /// <summary>The blur works on a small copy of this height: that is cheap, and equally soft in a window of any size.</summary>
    private const int WorkHeight = 270;

    private static readonly ShaderProperty _direction = new("_direction");

    private Material? _blurMaterial;

    public Shader BlurShader
    {
        get => field ??= Shader.Find("Game/Blur");
        set => (field, _blurMaterial) = (value, null);
    }

    /// <summary>
    /// Pixels from one sample to the next: the more, the softer. A whole 2 would skip every other pixel and leave stripes.
    /// </summary>
    [SceneField] public float Scale { get; set; } = 1.5f;

    public void Apply(IGraphics graphics, Texture from, Texture onto)
    {
        var material = _blurMaterial ??= new(BlurShader);
        var width = Math.Max(1, WorkHeight * from.Width / from.Height);
        var (across, down) = (new Vector4(Scale / width, 0, 0, 0), new Vector4(0, Scale / WorkHeight, 0, 0));
        var (first, second) = (new Texture("Blur", width, WorkHeight), new Texture("Blur", width, WorkHeight));
        Blur(from, first, across);
        Blur(first, second, down);
        // Once more: two small blurs look softer than a wide one.
        Blur(second, first, across);
        Blur(first, onto, down);
        first.Release();
        second.Release();

        void Blur(Texture picture, Texture blurred, Vector4 step)
        {
            material.Set(_direction, step);
            graphics.Paint(picture, blurred, material);
        }
    }
}
