using Shared.Platform.Logger;

namespace Shared.GameArea;

/// <content>The units: buildings, cats and everything else with an id.</content>
public partial class GameAreaState
{
    private readonly List<IGameAreaUnit> units = [];
    private readonly List<IGameAreaUnit> unitsCopy = [];
    private readonly Dictionary<long, IGameAreaUnit> unitsLookup = [];
    private readonly List<IBonusCalculator> _bonusCalculators = [];
    private bool unitsDirty = true;

    /// <summary>Adds a unit, and gives it an id if it has none yet.</summary>
    public void AddUnit(IGameAreaUnit unit)
    {
        if (unit.Id == 0) unit.AssignId(++counters.UnitIds);
        units.Add(unit);
        unitsDirty = true;
        unitsLookup.Add(unit.Id, unit);
        if (unit is IBonusCalculator calculator) _bonusCalculators.Add(calculator);
    }

    public void RemoveUnit(IGameAreaUnit unit)
    {
        units.Remove(unit);
        unitsLookup.Remove(unit.Id);
        if (unit is IBonusCalculator calculator) _bonusCalculators.Remove(calculator);
    }

    /// <exception cref="KeyNotFoundException">No unit has this id.</exception>
    /// <exception cref="InvalidCastException">The unit is of another kind.</exception>
    public T GetUnit<T>(long unitId) where T : class => GetUnit<T>(unitId, throwIfNotFound: true)!;

    /// <inheritdoc cref="GetUnit{T}(long)"/>
    public T? GetUnit<T>(long unitId, bool throwIfNotFound) where T : class
    {
        if (unitsLookup.TryGetValue(unitId, out var unit)) return (T)unit;
        return throwIfNotFound ? throw new KeyNotFoundException($"Failed to get unit: {unitId}") : null;
    }

    /// <summary>All units of one kind.</summary>
    public IEnumerable<T> GetUnits<T>() => units.OfType<T>();

    /// <summary>Returns the units with these ids, in the order in which the ids are given.</summary>
    /// <inheritdoc cref="GetUnit{T}(long)"/>
    public List<T> GetUnits<T>(IEnumerable<long> unitIds, bool throwIfNotFound) where T : class
    {
        ArgumentNullException.ThrowIfNull(unitIds);
        return [.. unitIds.Select(id => GetUnit<T>(id, throwIfNotFound)).OfType<T>()];
    }

    /// <summary>
    /// Calculates the bonuses of all units again: after a cat was added or levelled up, or a collection or a building was finished.
    /// </summary>
    public void CalculateBonuses()
    {
        foreach (var calculator in _bonusCalculators) calculator.CalculateBonus();
    }

    /// <summary>
    /// Calls the action for each unit. It may add and remove units: removed ones are skipped, and added ones are left to the next call.
    /// </summary>
    private void ForEachUnit(Action<IGameAreaUnit> action)
    {
        if (unitsDirty) units.Sort(static (a, b) => a.CompareTo(b));
        unitsDirty = false;
        unitsCopy.Clear();
        unitsCopy.AddRange(units);
        foreach (var unit in unitsCopy)
        {
            if (unit.IsDestroyed) continue;
            try { action(unit); }
            catch (Exception e) { Log.Error(new InvalidOperationException($"({unit}) failed when its town woke it. The others went on.", e)); }
        }
    }
}
