using System.Collections;
using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Utilities;

namespace Shared.GameArea.Buildings;

/// <summary>All buildings of a town, in the order in which they were added.</summary>
[ProtoContract(136)]
public sealed class BuildingManager : IReadOnlyCollection<Building>
{
    private static readonly List<Building> _none = [];

    /// <summary>
    /// The buildings by category. Rebuilt from the list after every change, so that the order is the same as after loading the town.
    /// </summary>
    private readonly Dictionary<ItemCategory, List<Building>> _byCategory = [];

    public BuildingManager()
    {
    }

    public BuildingManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        Initialize();
    }

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Building> _buildings;

    public int Count => _buildings.Count;

    // A town has one building of each of these kinds. If there are more, the last one counts.
    public Building? TownHall => OfCategory(ItemCategory.TownHall).LastOrDefault();
    public Building? HealingTent => OfCategory(ItemCategory.HealingTent).LastOrDefault();
    public Building? Museum => OfCategory(ItemCategory.Museum).LastOrDefault();
    public Building? Warehouse => OfCategory(ItemCategory.Warehouse).LastOrDefault();
    public Building? TrainingGround => OfCategory(ItemCategory.TrainingGround).LastOrDefault();
    public Building? ThPortal => OfCategory(ItemCategory.ThPortal).LastOrDefault();

    public IReadOnlyList<Building> CatHouses => OfCategory(ItemCategory.CatHouse);
    public IReadOnlyList<Building> Extractions => OfCategory(ItemCategory.Extraction);
    public IReadOnlyList<Building> Storages => OfCategory(ItemCategory.Storage);

    public Building? MaterialFactory => Extractions.FirstOrDefault(building => building.Item.ResourceItem == GameArea.Config.MaterialsItem);
    public Building? FoodFactory => Extractions.FirstOrDefault(building => building.Item.ResourceItem == GameArea.Config.FoodItem);

    public Building AddBuilding(BuildingItem item, BuildingParams place)
    {
        ArgumentNullException.ThrowIfNull(item);
        var building = new Building(GameArea, item, place);
        _buildings.Add(building);
        Index();
        return building;
    }

    public void RemoveBuilding(Building building)
    {
        ArgumentNullException.ThrowIfNull(building);
        if (!_buildings.Remove(building)) return;
        Index();
        building.Destroy();
    }

    /// <exception cref="InvalidCastException">The unit with this id isn't a building.</exception>
    public Building? GetBuilding(long unitId, bool throwIfNotFound) => GameArea.GetUnit<Building>(unitId, throwIfNotFound);

    public int GetBuildingCount(BuildingItem item) => _buildings.Count(building => building.Item == item);

    public int GetBuildingCount(ItemCategory category, Item resource) =>
        OfCategory(category).Count(building => building.Item.ResourceItem == resource);

    public List<Building> GetBuildingsByModel(BuildingItem model) => _buildings.FindAll(building => building.Item == model);

    /// <summary>Returns the building that stores an item: the warehouse for things, and a storage of its own for everything else.</summary>
    public Building? GetStorage(Item resource)
    {
        if (resource.ItemCategory == ItemCategory.Things) return Warehouse;
        // Screens ask in every frame, so this must not allocate.
        foreach (var storage in OfCategory(ItemCategory.Storage))
            if (storage.Item.ResourceItem == resource) return storage;
        return null;
    }

    public Building? GetHouseForCat(CatData catModel) => CatHouses.FirstOrDefault(building => building.Item == catModel.House);

    public IEnumerator<Building> GetEnumerator() => _buildings.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Removes the buildings that have destroyed themselves because the design data doesn't contain them any more.</summary>
    internal void AreaLoaded()
    {
        if (_buildings.RemoveAll(building => building.IsDestroyed) > 0) Index();
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        _buildings ??= [];
        Index();
    }

    private void Index()
    {
        _byCategory.Clear();
        foreach (var building in _buildings)
        {
            if (building.Item is { ItemCategory: var category }) _byCategory.AddToList(category, building);
        }
    }

    private List<Building> OfCategory(ItemCategory category) => _byCategory.GetValueOrDefault(category, _none);
}
