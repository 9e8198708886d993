using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>A shader with values for its properties. A change affects all renderers that share the material.</summary>
public sealed class Material
{
    private static int _lastId;

    public Material(Shader shader)
    {
        (Name, Shader, Queue) = (shader.Name, shader, shader.Queue);
        shader.Defaults.CopyTo(Values);
    }

    public int Id { get; } = Interlocked.Increment(ref _lastId);
    public string Name { get; set; }
    public Shader Shader { get; }
    /// <summary>
    /// Materials with lower queues are drawn first. The default is the shader's queue. Set another one before the material is first drawn.
    /// </summary>
    public int Queue { get; set; }
    public ShaderValues Values { get; } = new();

    /// <summary>The material with this name in shaders.json, or the plain one of the shader with this name.</summary>
    /// <exception cref="FormatException">There is no material or shader with this name.</exception>
    public static Material Find(string name) =>
        Shader.All.SelectMany(shader => shader.Materials).FirstOrDefault(material => material.Name == name) ?? Shader.Find(name).Plain;

    public bool Has(ShaderProperty property) => Values.Find(property) is not null;

    public float GetFloat(ShaderProperty property) => Values.GetFloat(property);
    public Color GetColor(ShaderProperty property) => Values.GetColor(property);
    public Texture? GetTexture(ShaderProperty property) => Values.GetTexture(property);

    // Values that the shader doesn't know are ignored: a building's highlight tints all renderers of the building, whatever their shaders.
    public void Set(ShaderProperty property, float value) { if (Has(property)) Values.Set(property, value); }
    public void Set(ShaderProperty property, Color value) { if (Has(property)) Values.Set(property, value); }
    public void Set(ShaderProperty property, Vector4 value) { if (Has(property)) Values.Set(property, value); }
    public void Set(ShaderProperty property, Texture? value) { if (Has(property)) Values.Set(property, value); }

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        Values.CopyTo(copy.Values);
        return copy;
    }

    public override string ToString() => Name;
}
