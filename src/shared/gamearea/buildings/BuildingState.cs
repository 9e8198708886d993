using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Util;

namespace Shared.GameArea.Buildings;

/// <summary>The level of a building, and its current construction or upgrade.</summary>
[ProtoContract(137)]
public sealed partial class BuildingState
{
    private Building _building;

    public BuildingState()
    {
    }

    public BuildingState(Building building)
    {
        _unitRef = building.ToRef();
        _timer = new(building.GameArea);
        Initialize();
    }

    public event Action? StateChanged;

    [ProtoMember(1)] private GameAreaTimer _timer;
    [ProtoMember(2)] private State _state;
    [ProtoMember(3)] private UnitRef<Building> _unitRef;
    [ProtoMember(4)] private BuildingUpgradeData _upgrade;

    public GameAreaTimer Timer => _timer;

    /// <summary>The metrics of the current level. Each building has its own copy, which refers to the building.</summary>
    public BuildingUpgradeMetrics Metrics { get; private set; }

    public int Level => _upgrade.Level;
    public BuildingUpgradeData CurrentUpgrade => _upgrade;
    public BuildingUpgradeData? NextUpgrade => _upgrade.Next;
    public int CurrentUpgradeDuration => _upgrade.ConstructionDuration;

    /// <summary>The seconds that the upgrade to the next level takes. Throws if there is no next level.</summary>
    public int NextUpgradeDuration => _upgrade.Next!.ConstructionDuration;

    public bool IsUnderConstruction => (_state & State.UnderConstruction) != 0;
    public bool IsUnderUpgrade => (_state & State.UnderUpgrade) != 0;
    public bool IsConstructionCompleted => (_state & State.ConstructionCompleted) != 0;
    public bool IsUnderInitialConstruction => IsUnderConstruction && !IsUnderUpgrade;
    public bool IsWorking => _state == State.None;
    public bool IsRuins => Level == 0;

    /// <summary>The guaranteed experience in the reward for the next level.</summary>
    public long GetNextUpgradeExperienceReward() =>
        NextUpgrade?.Reward?.GetGuarantee(_building.GameArea, RewardType.Daily).GetAmount(_building.GameArea.Config.ExperienceItem) ?? 0;

    internal void StartInitialConstruction() => StartConstruction(CurrentUpgradeDuration);

    internal void Destroy() => _timer.Destroy();

    /// <summary>Starts the timer of a construction or an upgrade. Engineers shorten it, but only those that are in the town now.</summary>
    private void StartConstruction(int duration)
    {
        if (duration == 0) return;
        ChangeState(_state | State.UnderConstruction);
        var savedMinutes = _building.GameArea.Cats.GetCats(ProfessionType.Engineer).Sum(cat => cat.Level.GetCityBonus());
        _timer.Activate(Math.Max(1, duration - 60 * savedMinutes));
    }

    private void ChangeState(State state)
    {
        _state = state;
        StateChanged.TryInvoke();
    }

    private void ChangeUpgrade(BuildingUpgradeData upgrade)
    {
        _upgrade = upgrade;
        Metrics = BuildingUpgradeMetrics.Create(upgrade.Metrics, _building);
    }

    private void HandleTimerComplete()
    {
        ChangeState(_state | State.ConstructionCompleted);
        _building.NotifyStateCompleted();
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        // A building that isn't in the design data any more has no levels, and will be removed.
        if (_unitRef.GetUnitOrDefault() is not { Item: not null } building) return;
        _building = building;
        ChangeUpgrade(_upgrade ?? building.Item.InitialState);
        _timer.Completed += HandleTimerComplete;
    }

    [Flags]
    public enum State
    {
        None = 0,

        /// <summary>A construction or an upgrade has begun, and the player hasn't finished it yet.</summary>
        UnderConstruction = 1,

        /// <summary>The work is an upgrade to the next level, not the first construction.</summary>
        UnderUpgrade = 2,

        /// <summary>The work is done, so that the player can finish it.</summary>
        ConstructionCompleted = 4,
    }
}
