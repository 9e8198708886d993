namespace Moxa.Engine.Drawing;

/// <summary>Shows a model of content/models by its name. Its bones follow the nearest animator, on the object or a parent.</summary>
public sealed class ModelRenderer : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/BasicModel"));

    [SceneField] public string Model { get; set; } = "";

    /// <summary>The facial expression of a model with a face. With "Open", the face follows the animation, and blinks.</summary>
    [SceneField] public Expression Expression { get; set; }

    /// <summary>The model's opacity for cameras, from 0 to 1. Its shadow doesn't fade.</summary>
    public float Opacity { get; set; } = 1;

    protected override Shader UsualShader => _shader.Value;
}

/// <summary>The pictures on a sheet of faces, row by row.</summary>
public enum Expression { Open, Half, Closed, Happy, Surprised, Focused, Sad, Proud }
