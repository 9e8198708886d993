using Game.Protobuf;

namespace Shared.GameArea.Buildings;

/// <summary>The additional state and rules of a building, depending on its category.</summary>
[ProtoContract(138)]
public class Specialization
{
    public Specialization()
    {
    }

    protected Specialization(Building building)
    {
        _buildingRef = building.ToRef();
        Initialize();
    }

    [ProtoMember(1)] private UnitRef<Building> _buildingRef;

    public Building Building { get; private set; }

    protected GameAreaState GameArea => Building.GameArea;

    internal virtual void Destroy()
    {
    }

    internal virtual void HandleDayChanged()
    {
    }

    internal virtual void HandleUpgradeCompleted()
    {
    }

    internal virtual void CalculateBonus()
    {
    }

    /// <summary>Sets the members that aren't saved. Called for new and for loaded specializations.</summary>
    protected virtual void Initialize() => Building = _buildingRef.GetUnitOrDefault()!;
}
