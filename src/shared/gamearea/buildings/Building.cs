using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Requirements;
using Util;

namespace Shared.GameArea.Buildings;

/// <summary>A building or a decoration of the town.</summary>
/// <remarks>The rules don't check whether the building's cells are free: the sender of a command has to do that.</remarks>
[ProtoContract(135)]
[ProtoInclude(102)]
public sealed partial class Building : GameAreaUnit, IBonusCalculator
{
    public Building()
    {
    }

    public Building(GameAreaState gameArea, BuildingItem item, BuildingParams place) : base(gameArea)
    {
        Item = item;
        Position = place.GridPosition;
        Rotation = place.GridRotation;
        Initialize();
    }

    /// <summary>Raised when the timer of a construction or an upgrade has ended. The player still has to finish the work.</summary>
    public event Action? StateCompleted;

    /// <summary>The kind of building. Null only right after loading, if the current design data doesn't contain it any more.</summary>
    [ProtoMember(1)] public BuildingItem Item { get; private set; }
    [ProtoMember(2)] public GridPosition Position { get; private set; }
    [ProtoMember(3)] public GridRotation Rotation { get; private set; }
    [ProtoMember(4)] private BuildingState _state;
    [ProtoMember(5)] private Specialization? _specialization;

    public BuildingState State => _state;
    public Specialization? Specialization => _specialization;
    public int SizeX => Item.SizeX;
    public int SizeY => Item.SizeY;
    public bool IsMaxLevelReached => _state.NextUpgrade is null;

    /// <summary>Whether the building stands on a locked expansion.</summary>
    public bool IsBlocked => GameArea.Area.GridCells.IsCellLocked(Position.X, Position.Y);

    public T? GetSpecialization<T>() where T : Specialization => _specialization as T;

    /// <summary>Whether the next level can be bought now, and the reasons if it can't.</summary>
    public RequirementResult CanUpgradeBuilding()
    {
        var result = new RequirementResult();
        if (IsMaxLevelReached) result.AddMessage(TextParams.Format("Max level reached"));
        else if (_state.IsUnderConstruction)
            result.AddMessage(TextParams.Format("requirement.building.underconstraction", "id", Item.TitleID));
        else if (!GameArea.CheckRequirements(_state.NextUpgrade!.Requirements, _state.NextUpgrade.Price, result) && result.IsSuccess)
            result.AddMessage(TextParams.Empty);        // Without any message, the result would count as a success.
        return result;
    }

    public void CalculateBonus()
    {
        if (Item is not null) _specialization?.CalculateBonus();
    }

    public override string ToString() => $"UnitId:{Id}, Name:{Item?.Name}";

    internal void NotifyStateCompleted() => StateCompleted.TryInvoke();

    /// <summary>Removes the building if the design data doesn't contain it any more, before the player sees it.</summary>
    protected override void OnAreaLoaded()
    {
        if (Item is null || _specialization is { Building: null }) Destroy();
    }

    protected override void OnDayChanged() => _specialization?.HandleDayChanged();

    protected override void OnDestroy()
    {
        _state.Destroy();
        _specialization?.Destroy();
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        if (Item is null) return;
        _state ??= new(this);
        _specialization ??= Item.ItemCategory switch
        {
            ItemCategory.CatHouse => new SpecializationCatHouse(this),
            ItemCategory.Extraction => new SpecializationExtraction(this),
            ItemCategory.Museum => new SpecializationMuseum(this),
            ItemCategory.TownHall => new SpecializationTownHall(this),
            _ => null,
        };
    }
}
