/*
 * Stores shader properties with their values in a list, in the order in which they were first set,
 * and counts the changes. The public setters turn a number, colour, vector or matrix into a span
 * of vectors, and all end in the private Set, which finds or adds the entry and lets the
 * ShaderValue compare old with new. Only a real difference raises Version. Entries are never
 * removed, so an index stays valid.
 */
using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>What one property holds: a number, a vector or colour, several vectors, or a picture.</summary>
public sealed class ShaderValue
{
    private Vector4[] _vectors = [];

    public ShaderValueKind Kind { get; private set; }
    public ReadOnlySpan<Vector4> Vectors => _vectors;
    public Texture? Texture { get; private set; }

    internal bool Set(ShaderValueKind kind, ReadOnlySpan<Vector4> vectors, Texture? texture)
    {
        // Returning false here keeps Version unchanged, so setting an equal value again each frame
        // doesn't make uploaded values look outdated.
        if (kind == Kind && texture == Texture && vectors.SequenceEqual(_vectors)) return false;
        // The array is replaced only when the number of vectors changes. Otherwise it is
        // overwritten, so a span taken from Vectors earlier then shows the new values.
        if (vectors.Length != _vectors.Length) _vectors = new Vector4[vectors.Length];
        vectors.CopyTo(_vectors);
        (Kind, Texture) = (kind, texture);
        return true;
    }
}

public enum ShaderValueKind { Nothing, Number, Vector, Vectors, Texture }

/// <summary>The values of shader properties. Setting a property again allocates nothing.</summary>
public sealed class ShaderValues
{
    private readonly List<(ShaderProperty Property, ShaderValue Value)> _values = [];

    /// <summary>Grows with every change, so that it tells whether uploaded values are still current.</summary>
    public int Version { get; private set; }

    public int Count => _values.Count;
    public (ShaderProperty Property, ShaderValue Value) this[int index] => _values[index];

    public ShaderValue? Find(ShaderProperty property)
    {
        foreach (var (known, value) in _values) if (known == property) return value;
        return null;
    }

    public float GetFloat(ShaderProperty property) => GetVector(property).X;
    /// <summary>
    /// The kind isn't checked: a property that is missing, holds a texture or has an empty list of
    /// vectors gives zero, and a list gives its first vector.
    /// </summary>
    public Vector4 GetVector(ShaderProperty property) => Find(property) is { Vectors: [var first, ..] } ? first : default;
    public Color GetColor(ShaderProperty property) => GetVector(property) is var v ? new(v.X, v.Y, v.Z, v.W) : default;
    public Texture? GetTexture(ShaderProperty property) => Find(property)?.Texture;

    public void Set(ShaderProperty property, float value) => Set(property, ShaderValueKind.Number, [new(value, 0, 0, 0)], null);
    public void Set(ShaderProperty property, Vector4 value) => Set(property, ShaderValueKind.Vector, [value], null);
    public void Set(ShaderProperty property, Color value) => Set(property, new Vector4(value.R, value.G, value.B, value.A));
    public void Set(ShaderProperty property, ReadOnlySpan<Vector4> values) => Set(property, ShaderValueKind.Vectors, values, null);
    /// <summary>
    /// A matrix is kept as its four rows, X first, with the kind Vectors.
    /// </summary>
    public void Set(ShaderProperty property, in Matrix4x4 value) => Set(property, [value.X, value.Y, value.Z, value.W]);
    public void Set(ShaderProperty property, Texture? texture) => Set(property, ShaderValueKind.Texture, [], texture);

    /// <summary>
    /// Properties that only the other collection has stay there, and its Version grows only by the
    /// values that differ.
    /// </summary>
    internal void CopyTo(ShaderValues other)
    {
        foreach (var (property, value) in _values) other.Set(property, value.Kind, value.Vectors, value.Texture);
    }

    private void Set(ShaderProperty property, ShaderValueKind kind, ReadOnlySpan<Vector4> vectors, Texture? texture)
    {
        var value = Find(property);
        // A new value has the kind Nothing, which no setter passes, so the first Set counts as a
        // change even for a null texture.
        if (value is null) _values.Add((property, value = new()));
        if (value.Set(kind, vectors, texture)) Version++;
    }
}
