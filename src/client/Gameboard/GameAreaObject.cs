/*
 * Builds the objects that stand for the town and keeps them in step with its state. Setup stores
 * the state, then makes the views of dark expansions, buildings and cats, and starts listening to
 * messages last. From then on the message handlers look up a view by id and let it refresh itself,
 * while the rewards lying about are compared with the state in each frame. The grid, the lookups
 * and the reward views all read GameArea, so Setup has to come before them.
 */
using System.Numerics;
using Game.Assets;
using Game.Gameboard.Cats;
using Game.Managers;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.WorldMap;
using Shared.Platform.Logger;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Game.Gameboard;

/// <summary>
/// The view of the town, with one view for each building, cat and locked expansion. It changes the town only by commands, and follows the
/// game's state by listening to them.
/// </summary>
public sealed partial class GameAreaObject : Component,
    ITypedMessageListener<Cat.Summon>, ITypedMessageListener<ICatActivityChange>,
    ITypedMessageListener<IBuildingStateChange>, ITypedMessageListener<Building.Manipulate>
{
    /// <summary>
    /// The preview of a building from the shop isn't in this list, so UpdateGridState marks no
    /// cells for it.
    /// </summary>
    private readonly List<BuildingObject> _buildings = [];
    private readonly Dictionary<long, CatObject> _cats = [];
    /// <summary>
    /// May hold views that are no longer alive, which is why the readers test IsAlive.
    /// </summary>
    private readonly List<DarknessObject> _darkness = [];

    [SceneField] public BuildingSettings BuildingSettings { get; private set; } = new();
    [SceneField] public GridMesh GridMesh { get; private set; } = null!;
    [SceneField] public SceneObject BuildingsRoot { get; private set; } = null!;
    [SceneField] public SceneObject CatsRoot { get; private set; } = null!;
    [SceneField] public SceneObject DarknessRoot { get; private set; } = null!;
    [SceneField] public SceneObject OtherItemsRoot { get; private set; } = null!;
    [SceneField] public DungeonObject Dungeon { get; private set; } = null!;
    [SceneField] public SceneObject TreasureHuntingRoot { get; private set; } = null!;

    [SceneField] private SceneObject _areaRewardPrototype = null!;
    [SceneField] private SceneObject _areaRewardContainer = null!;

    /// <summary>How many rewards are shown, and the last of them: a new reward always comes last.</summary>
    private (int Count, AreaReward? Last) _visibleAreaRewards;

    public GameAreaState GameArea { get; private set; } = null!;
    public GridCells GridCells => GameArea.Area.GridCells;
    /// <summary>
    /// Becomes true only when the views and listeners are in place. OnFrame waits for it, because
    /// GameArea is null before Setup.
    /// </summary>
    public bool IsInitialized { get; private set; }
    public bool HasDarkness => _darkness.Exists(darkness => darkness.IsAlive);

    /// <summary>The views of all buildings, in the order in which they were added.</summary>
    public IReadOnlyList<BuildingObject> Buildings => _buildings;
    public Dictionary<long, CatObject>.ValueCollection Cats => _cats.Values;

    public void Setup(GameAreaState gameArea)
    {
        GameArea = gameArea;
        GridMesh.Init(BuildingSettings);
        GridMesh.CreateMesh(GridCells);
        foreach (var expansion in gameArea.ExpansionManager.Expansions) AddDarkness(expansion);
        foreach (var building in gameArea.Buildings) AddBuilding(building);
        var cameras = GameManager.Instance.Cameras;
        // Needs the darkness views from the loop above: before it, HasDarkness would be false.
        cameras.IsDepthEnabled = HasDarkness;
        Listen(() => cameras.FollowStopped += HandleFollowStopped, () => cameras.FollowStopped -= HandleFollowStopped);
        Listen(() => cameras.FollowStarted += HandleFollowStarted, () => cameras.FollowStarted -= HandleFollowStarted);
        foreach (var cat in gameArea.Cats) AddCat(cat, isNewCat: false);
        ListenTo<Cat.Summon>(this);
        ListenTo<ICatActivityChange>(this);
        ListenTo<IBuildingStateChange>(this);
        ListenTo<Building.Manipulate>(this);
        IsInitialized = true;
        // Comes last because it sends commands that change the state, and by now the listeners are
        // registered.
        DiscardOldHunts();
    }

    /// <summary>
    /// Returns null if the prefab yields no view. The list and the grid are then left as they were.
    /// </summary>
    public BuildingObject? AddBuilding(Building unit)
    {
        var view = BoardObjectExtention.InstantiateAndGetComponent<BuildingObject>(unit.Item.Prefab, BuildingsRoot, unit.Item.Name);
        if (view is null) return null;
        view.Setup(this, unit);
        _buildings.Add(view);
        // UnitBounds is read only after the view's Setup. This adds the cells of one building,
        // whereas UpdateGridState clears and marks them all anew.
        GridCells.SetCellState(view.UnitBounds, CellState.Occupied, true);
        return view;
    }

    /// <summary>
    /// Frees no cells in the grid itself. UpdateGridState does that, as it marks only what is still
    /// in the list.
    /// </summary>
    public void RemoveBuilding(BuildingObject building, bool immediate)
    {
        // List.Remove returns false for a building that is no longer listed, so a second call only
        // logs an error.
        if (_buildings.Remove(building)) building.Remove(immediate);
        else Log.Error($"Building is already removed: {building.Item.Name}");
    }

    public void AddCat(Cat unit, bool isNewCat)
    {
        if (BoardObjectExtention.InstantiateAndGetComponent<CatObject>(unit.Data.Prefab, CatsRoot, unit.Data.Name) is not { } view) return;
        view.Setup(this, unit, isNewCat);
        _cats[unit.Id] = view;
    }

    public void AddDarkness(Expansion unit)
    {
        if (unit.IsUnlocked) return;
        var view = BoardObjectExtention.InstantiateAndGetComponent<DarknessObject>(unit.Data.DarknessPrefab, DarknessRoot, unit.Data.Name);
        if (view is null) return;
        _darkness.Add(view);
        view.Setup(unit);
    }

    /// <summary>
    /// A view without a unit never matches, because a null id equals no number.
    /// </summary>
    public BuildingObject? GetBuilding(long unitId) => _buildings.Find(building => building.Unit?.Id == unitId);
    public CatObject? GetCat(long unitId) => _cats.GetValueOrDefault(unitId);
    public DarknessObject? GetDarkness(Expansion unit) => _darkness.Find(darkness => darkness.IsAlive && darkness.Expansion == unit);

    /// <summary>The middle of the given cells, at the height of the land.</summary>
    public Vector3 GetWorldPosition(GridBounds area)
    {
        var (corner, size) = GridCells.GridToWorld(area);
        // The grid's Y becomes the world's Z. With corner (4, 6) and size (2, 2), the middle is X
        // = 5, Z = 7. The height is that of the Min cell alone.
        return new(corner.X + size.X / 2, GridCells.GetHeight(area.Min), corner.Y + size.Y / 2);
    }

    public GridPosition WorldToGrid(Vector3 point) => GridCells.WorldToGrid(point);
    public Vector3 GridToWorld(GridPosition cell) => GridCells.GridToWorld(cell);

    public SceneObject CreateItemOnArea(SceneObject template) => template.Copy(OtherItemsRoot);

    /// <summary>Shows one object for each reward that lies in the town.</summary>
    public void UpdateVisibleAreaRewards()
    {
        var rewards = GameArea.Area.AreaRewards;
        var visible = (rewards.Count, rewards is [.., var last] ? last : null);
        // The stored pair starts as (0, null), so a town without rewards stops here at once. If B
        // is taken from A, B, C, the last stays C, but the count drops from 3 to 2, which is
        // enough to go on.
        if (visible == _visibleAreaRewards) return;
        _visibleAreaRewards = visible;
        // The loop below ends only because each copy put into the container raises the count of
        // this list.
        var views = _areaRewardContainer.Transform.Children;
        while (views.Count < rewards.Count) _areaRewardPrototype.Copy(_areaRewardContainer);
        // Surplus views are hidden and kept for later: with five views and three rewards, views 0
        // to 2 are shown, 3 and 4 switched off.
        for (var i = 0; i < views.Count; i++)
        {
            views[i].Object.SetActive(i < rewards.Count);
            if (i < rewards.Count) SetupAreaReward(views[i].Object, i);
        }
    }

    /// <summary>
    /// The index must be below the number of rewards, since it picks the reward as well as the
    /// name.
    /// </summary>
    public void SetupAreaReward(SceneObject view, int index)
    {
        view.Name = $"{_areaRewardPrototype.Name}_{index}";
        view.Get<AreaRewardObject>()?.Setup(GameArea.Area.AreaRewards[index]);
    }

    public void HandleMessage(Cat.Summon message) => AddCat(message.Cat, isNewCat: true);

    public void HandleMessage(ICatActivityChange message)
    {
        // The message may carry no list of cats, and cats without a view are skipped.
        foreach (var cat in message.Cats ?? []) GetCat(cat.Id)?.ValidateCatActivity();
    }

    public void HandleMessage(IBuildingStateChange message)
    {
        if (message.Building is { } building) GetBuilding(building.Id)?.ViewStateChanged();
    }

    public void HandleMessage(Building.Manipulate message)
    {
        if (message.Building is { } building) GetBuilding(building.Id)?.RestoreUnitPosition();
    }

    protected override void OnFrame(float seconds)
    {
        if (IsInitialized) UpdateVisibleAreaRewards();
    }

    /// <summary>
    /// Callers have to name T: this class implements several listener interfaces, so the compiler
    /// couldn't infer it from the argument.
    /// </summary>
    private void ListenTo<T>(ITypedMessageListener<T> view) =>
        Listen(() => GameArea.Dispatcher.AddListener(view), () => GameArea.Dispatcher.RemoveListener(view));

    /// <summary>Ends a hunt or dungeon game that an earlier run of the program has left open, because it can't go on.</summary>
    private void DiscardOldHunts()
    {
        var game = GameManager.Instance.StateProcessor;
        if (GameArea.TreasureHunting.IsGameStarted) game.Update(new TreasureHuntingManager.DiscardGame());
        // The pattern also fails when there is no dungeon, so nothing is sent then. The energy the
        // dungeon has now is passed on.
        if (GameArea is { IsDungeonAvailable: true, ThDungeon: { IsGameStarted: true } dungeon })
            game.Update(new ThDungeonManager.FinishGame(dungeon.Energy, null));
    }
}
