using Shared.GameArea.Items;

namespace Shared.GameArea;

/// <content>How a town is created and loaded.</content>
public partial class GameAreaState
{
    /// <summary>Begins a new game.</summary>
    public void Setup(DateTime currentTime)
    {
        LastUpdate = CurrentTime = currentTime;
        DebugTime = TimeSpan.Zero;
        Random = new(currentTime.Ticks);
        Initialize(firstTime: true);
    }

    /// <summary>Called when the player's client has loaded the town.</summary>
    public void AreaLoaded()
    {
        ForEachUnit(static unit => unit.AreaLoaded());
        Buildings.AreaLoaded();
        ThEventManager.AreaLoaded();
    }

    private void Initialize(bool firstTime)
    {
        Config.Initialize();
        CreateComponents(firstTime);
        MigrateIfRequested();
        ForEachUnit(static unit => unit.LoadCompleted());
        if (firstTime) CalculateBonuses();
    }

    /// <summary>Newer design data can request a one-time migration of saved towns.</summary>
    private void MigrateIfRequested()
    {
        if (MigrationCounter == Config.MigrationCounter) return;
        MigrationCounter = Config.MigrationCounter;
        TreasureHunting.Migrate();
    }

    /// <summary>Creates the components that are missing: all of them in a new game, in an older one those that were added since.</summary>
    /// <remarks>
    /// Don't change the order: it decides which ids the units get.
    /// </remarks>
    private void CreateComponents(bool firstTime)
    {
        Area ??= new(this);
        ExpansionManager ??= new(this);
        Inventory ??= new(this);
        Inventory.Initialize();
        Buildings ??= new(this);
        Cats ??= new(this);
        Quests ??= new(this);
        if (firstTime) MoveIn();
        OffersManager ??= new(this);
        View ??= new();
        Minigames ??= new(this);
        PurchaseManager ??= new(this);
        TreasureHunting ??= new(this);
        ThDungeon ??= new(this);
        ThEventManager ??= new(this);
    }

    /// <summary>Adds the buildings and items of a new town.</summary>
    private void MoveIn()
    {
        foreach (var building in Config.InitialBuildings)
            Buildings.AddBuilding(building.Building, new(new(building.X, building.Y), building.Rotation));
        Inventory.AddItems(Config.InitialItems, ItemSourceType.InitialItems, "InitializeItems");
        Area.EmitReward(new() { X = 3, Z = -5 }, Config.InitialReward);
    }
}
