namespace Moxa.Engine.Drawing;

/// <summary>Shows a mesh that was made while the game runs.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/BasicModel"));

    public Mesh? Mesh { get; set; }

    protected override Shader DefaultShader => _shader.Value;
}
