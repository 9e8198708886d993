/*
 * Lets code hold a unit as an id that is resolved when needed. The generic struct does the work:
 * TryGetUnit searches the GameAreaState and keeps the result, and Unit, GetUnitOrDefault and
 * ToString go through it. The plain UnitRef wraps a generic one and forwards to it. Both compare
 * by id alone. The extension methods create references, and destroy units that are kept in lists.
 */
using System.Diagnostics.CodeAnalysis;
using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>Refers to a unit of the town by its id, and looks the unit up on first use. The id 0 means no unit.</summary>
/// <remarks>Caches the unit that it found: don't make a field of this type readonly, or each use searches again.</remarks>
[ProtoConverter(nameof(UnitId))]
public struct UnitRef<T> : IEquatable<UnitRef<T>> where T : class, IGameAreaUnit
{
    private readonly GameAreaState? gameArea;
    private T? unit;

    /// <summary>
    /// A null unit gives the id 0 and no GameAreaState. Any other unit is cached at once, so no
    /// search follows.
    /// </summary>
    public UnitRef(T? unit) : this(unit?.Id ?? 0, unit?.GameArea) => this.unit = unit;

    public UnitRef(long unitId, GameAreaState? gameArea)
    {
        UnitId = unitId;
        this.gameArea = gameArea;
    }

    public long UnitId { get; }
    public readonly bool IsValid => UnitId != 0;

    /// <exception cref="InvalidOperationException">No unit has this id.</exception>
    public T Unit => TryGetUnit(out var found) ? found : throw new InvalidOperationException($"Failed to get unit: {UnitId}");

    public T? GetUnitOrDefault() => TryGetUnit(out var found) ? found : null;

    public bool TryGetUnit([NotNullWhen(true)] out T? found)
    {
        // The id 0 never starts a search. A found unit is kept and not looked up again, while a
        // failed search leaves the field null, so that the next call tries again.
        if (UnitId != 0) unit ??= gameArea?.GetUnit<T>(UnitId, throwIfNotFound: false);
        found = unit;
        return found is not null;
    }

    /// <summary>
    /// References with the same id are equal even if just one of them has its unit cached, or if
    /// their GameAreaState differs.
    /// </summary>
    public readonly bool Equals(UnitRef<T> other) => UnitId == other.UnitId;
    public readonly bool Equals(UnitRef other) => UnitId == other.UnitId;
    public override readonly bool Equals(object? obj) => obj is UnitRef<T> other && Equals(other);
    /// <summary>
    /// Keeps the low 32 bits of the id: 1 and 4294967297 share a hash code, and Equals tells them
    /// apart.
    /// </summary>
    public override readonly int GetHashCode() => (int)UnitId;
    public override string ToString() => TryGetUnit(out var found) ? found.ToString()! : UnitId == 0 ? "Invalid" : $"{UnitId}";

    public static bool operator ==(UnitRef<T> left, UnitRef<T> right) => left.Equals(right);
    public static bool operator !=(UnitRef<T> left, UnitRef<T> right) => !left.Equals(right);
    public static implicit operator UnitRef<T>(T? unit) => new(unit);
    public static explicit operator T(UnitRef<T> reference) => reference.Unit;
    /// <summary>
    /// The cached unit isn't passed on, so the new reference searches again on first use.
    /// </summary>
    public static explicit operator UnitRef(UnitRef<T> reference) => new(reference.UnitId, reference.gameArea);
}

/// <summary>Refers to a unit of any type by its id, like <see cref="UnitRef{T}"/>.</summary>
[ProtoConverter(nameof(UnitId))]
public struct UnitRef : IEquatable<UnitRef>
{
    private UnitRef<IGameAreaUnit> reference;

    public UnitRef(IGameAreaUnit? unit) => reference = new(unit);
    public UnitRef(long unitId, GameAreaState? gameArea) => reference = new(unitId, gameArea);

    public readonly long UnitId => reference.UnitId;
    public readonly bool IsValid => reference.IsValid;

    /// <inheritdoc cref="UnitRef{T}.Unit"/>
    public IGameAreaUnit Unit => reference.Unit;

    public IGameAreaUnit? GetUnitOrDefault() => reference.GetUnitOrDefault();
    public bool TryGetUnit([NotNullWhen(true)] out IGameAreaUnit? found) => reference.TryGetUnit(out found);

    public readonly bool Equals(UnitRef other) => UnitId == other.UnitId;
    public readonly bool Equals<T>(UnitRef<T> other) where T : class, IGameAreaUnit => UnitId == other.UnitId;
    public override readonly bool Equals(object? obj) => obj is UnitRef other && Equals(other);
    public override readonly int GetHashCode() => reference.GetHashCode();
    public override string ToString() => reference.ToString();

    public static bool operator ==(UnitRef left, UnitRef right) => left.Equals(right);
    public static bool operator !=(UnitRef left, UnitRef right) => !left.Equals(right);
    /// <summary>
    /// Takes the class because C# allows no user-defined conversion from an interface; an
    /// IGameAreaUnit needs ToRef or the constructor.
    /// </summary>
    public static implicit operator UnitRef(GameAreaUnit? unit) => new(unit);
}

public static class GameAreaUnitExtensions
{
    public static UnitRef ToRef(this IGameAreaUnit? unit) => new(unit);
    public static UnitRef<T> ToRef<T>(this T? unit) where T : class, IGameAreaUnit => new(unit);

    /// <summary>Removes the matching units from the list and from the town.</summary>
    internal static void DestroyAll<T>(this List<T> units, Predicate<T> match) where T : IGameAreaUnit
    {
        // FindAll returns a separate list, so removing from units doesn't disturb the loop, and
        // match has run on each unit before the first one is destroyed.
        foreach (var gone in units.FindAll(match))
        {
            units.Remove(gone);
            gone.Destroy();
        }
    }
}
