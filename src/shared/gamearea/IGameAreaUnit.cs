namespace Shared.GameArea;

/// <summary>What the town needs of the things that live in it.</summary>
public interface IGameAreaUnit : IComparable<IGameAreaUnit>
{
    GameAreaState GameArea { get; }
    IGameAreaUnit? Parent { get; }
    long Id { get; }

    /// <summary>Lower ones come first; equal ones in the order of their ids.</summary>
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
