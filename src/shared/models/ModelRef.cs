using System.Diagnostics.CodeAnalysis;
using Game.Protobuf;

namespace Shared.Models;

/// <summary>Refers to a record of the design data by its name, and looks the record up on first use.</summary>
/// <remarks>Caches the record that it found: don't make a field of this type readonly, or each use searches again.</remarks>
[ProtoConverter(nameof(Name))]
public struct ModelRef<T> : IEquatable<ModelRef<T>> where T : class, Model
{
    private readonly IModelDatabase? _models;
    private T? _model;

    public ModelRef(T? model)
    {
        _model = model;
        Name = model?.Name;
    }

    public ModelRef(string? name, IModelDatabase? models)
    {
        _models = models;
        Name = name;
    }

    public string? Name { get; }
    public readonly bool IsValid => !string.IsNullOrEmpty(Name);

    /// <exception cref="InvalidOperationException">There is no such record.</exception>
    public T Value => TryGetValue(out var model) ? model : throw new InvalidOperationException($"Failed to get model: '{Name}'");

    public T? GetValueOrDefault() => TryGetValue(out var model) ? model : null;

    public bool TryGetValue([NotNullWhen(true)] out T? model)
    {
        if (IsValid) _model ??= _models?.GetModel<T>(Name!);
        model = _model;
        return model is not null;
    }

    public readonly bool Equals(ModelRef<T> other) => Name == other.Name;
    public override readonly bool Equals(object? obj) => obj is ModelRef<T> other && Equals(other);
    public override readonly int GetHashCode() => Name?.GetHashCode(StringComparison.Ordinal) ?? 0;
    public override string ToString() => TryGetValue(out var model) ? model.ToString()! : IsValid ? Name! : "Invalid";

    public static bool operator ==(ModelRef<T> left, ModelRef<T> right) => left.Equals(right);
    public static bool operator !=(ModelRef<T> left, ModelRef<T> right) => !left.Equals(right);
    public static implicit operator ModelRef<T>(T? model) => new(model);
    public static explicit operator T(ModelRef<T> reference) => reference.Value;
}
