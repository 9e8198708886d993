namespace Moxa.Engine.Drawing;

/// <summary>Makes an object visible. What the drawing side needs for it stays in <see cref="Handle"/>.</summary>
public abstract class Renderer : Component
{
    /// <summary>The material, which other renderers may share; none for what its kind usually wears.</summary>
    [SceneField] public Material? SharedMaterial { get; set; }

    [SceneField] public bool CastsShadow { get; set; } = true;

    /// <summary>A material of its own, made when it is first asked for: changing it changes nobody else.</summary>
    public Material Material
    {
        get
        {
            if (_own is not null && _own == SharedMaterial) return _own;
            _own = (SharedMaterial ?? new Material(DefaultShader)).Copy();
            _own.Name += " (Instance)";
            SharedMaterial = _own;
            return _own;
        }
        set => SharedMaterial = value;
    }

    public object? Handle { get; set; }

    protected abstract Shader DefaultShader { get; }

    private Material? _own;
}
