using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>Shows a mesh that was made while the game runs.</summary>
public sealed class MeshRenderer : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/BasicModel"));

    public Mesh? Mesh { get; set; }

    /// <summary>Width and depth of a level surface. Setting this creates the mesh.</summary>
    [SceneField]
    public Vector2 Plane
    {
        get;
        set
        {
            field = value;
            Mesh = Mesh.Level(value);
        }
    }

    protected override Shader UsualShader => _shader.Value;
}
