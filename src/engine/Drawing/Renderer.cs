using System.Diagnostics.CodeAnalysis;

namespace Moxa.Engine.Drawing;

/// <summary>Makes an object visible.</summary>
public abstract class Renderer : Component
{
    private Material? _own;

    /// <summary>The material, which other renderers may share. Set null for the default one.</summary>
    [SceneField, AllowNull]
    public Material SharedMaterial { get => field ?? UsualShader.Plain; set; }

    /// <summary>The renderer's own material, copied at the first use: a change affects no other renderer.</summary>
    [AllowNull]
    public Material Material
    {
        get
        {
            if (SharedMaterial == _own) return _own;
            _own = SharedMaterial.Copy();
            _own.Name += " (Instance)";
            SharedMaterial = _own;
            return _own;
        }
        set => SharedMaterial = value;
    }

    [SceneField] public bool CastsShadow { get; set; } = true;

    /// <summary>
    /// Set for objects that are animated or come and go: their shadows are drawn in every frame, while those of all others are kept.
    /// </summary>
    [SceneField] public bool IsMoving { get; set; }

    /// <summary>The state that <see cref="IGraphics"/> keeps for the renderer.</summary>
    public object? Handle { get; set; }

    protected abstract Shader UsualShader { get; }
}
