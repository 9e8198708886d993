using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>A part of the town that has an id. The town calls the unit's hooks, such as <see cref="OnDayChanged"/>.</summary>
[ProtoContract(6)]
public class GameAreaUnit : IGameAreaUnit
{
    private long id;

    public GameAreaUnit()
    {
    }

    /// <summary>Adds the unit to the town, so that it has an id before the constructors of derived classes run.</summary>
    protected GameAreaUnit(GameAreaState gameArea, IGameAreaUnit? parent = null)
    {
        GameArea = gameArea;
        this.parent = new UnitRef(parent);
        gameArea.AddUnit(this);
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }

    [ProtoMember(1)]
    public long Id
    {
        get => id;
        private set
        {
            id = value;
            if (value != 0) GameArea.AddUnit(this);     // Only deserialization sets the id.
        }
    }

    [ProtoMember(2)] public bool IsDestroyed { get; private set; }
    [ProtoMember(3)] private UnitRef parent;

    public IGameAreaUnit? Parent => parent.GetUnitOrDefault();
    public int Priority { get; private set; }

    /// <exception cref="InvalidOperationException">The unit was already removed from the town.</exception>
    public void Destroy()
    {
        if (IsDestroyed) throw new InvalidOperationException($"Unit ({Id}) is already destroyed!");
        OnDestroy();
        IsDestroyed = true;
        GameArea.RemoveUnit(this);
    }

    public int CompareTo(IGameAreaUnit? other) =>
        other is null ? 1 : Priority != other.Priority ? Priority.CompareTo(other.Priority) : Id.CompareTo(other.Id);

    public override string ToString() => $"Id:{Id}, Type:{GetType().Name}";

    /// <summary>Called when all units exist, in a new town as well as in a loaded one.</summary>
    protected virtual void OnLoadCompleted()
    {
    }

    /// <summary>Called when the player's client has loaded the town.</summary>
    protected virtual void OnAreaLoaded()
    {
    }

    /// <summary>Called after each command and each step of the clock, when the timers that were due have completed.</summary>
    protected virtual void OnUpdateState()
    {
    }

    /// <summary>Called when a new day has begun.</summary>
    protected virtual void OnDayChanged()
    {
    }

    /// <summary>Called before the unit is removed from the town.</summary>
    protected virtual void OnDestroy()
    {
    }

    protected void SetPriority(int priority) => Priority = priority;

    void IGameAreaUnit.AssignId(long id) => this.id = id;
    void IGameAreaUnit.LoadCompleted() => OnLoadCompleted();
    void IGameAreaUnit.AreaLoaded() => OnAreaLoaded();
    void IGameAreaUnit.UpdateState() => OnUpdateState();
    void IGameAreaUnit.DayChanged() => OnDayChanged();

    [ProtoDeserialized]
    private void Deserialized()
    {
        if (IsDestroyed && Id != 0) GameArea.RemoveUnit(this);
    }
}
