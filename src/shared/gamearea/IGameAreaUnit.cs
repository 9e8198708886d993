namespace Shared.GameArea;

/// <summary>A unit of the town, such as a building or a cat. The town calls its methods when something happens.</summary>
public interface IGameAreaUnit : IComparable<IGameAreaUnit>
{
    GameAreaState GameArea { get; }
    IGameAreaUnit? Parent { get; }
    long Id { get; }

    /// <summary>Units with a lower priority are updated first, and those with the same priority in the order of their ids.</summary>
    int Priority { get; }

    bool IsDestroyed { get; }

    /// <summary>Called once, by the town that registers the unit.</summary>
    void AssignId(long id);

    void LoadCompleted();
    void AreaLoaded();
    void UpdateState();
    void DayChanged();
    void Destroy();
}

/// <summary>A unit whose bonus is calculated again whenever cats, collections or buildings change.</summary>
public interface IBonusCalculator
{
    void CalculateBonus();
}
