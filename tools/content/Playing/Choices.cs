using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.GameArea.Quests.Counters;
using Shared.Requirements;

namespace Moxa.Content.Playing;

/// <summary>What a sensible player would do next in a town, by commands or by clicks. Null means that there is nothing to do.</summary>
public sealed class Choices(GameAreaState area)
{
    /// <summary>How full a building has to be before players collect from it, from 0 to 1.</summary>
    private const float WorthIt = 0.1f;

    /// <summary>
    /// A price in coins counts as cheap if the player has this many times as much. Pearls only have to suffice, because they buy nothing
    /// else.
    /// </summary>
    private const int SmallChange = 10;

    public Building? RipeBuilding() => area.Buildings.Extractions.FirstOrDefault(building =>
        building.GetSpecialization<SpecializationExtraction>() is { CanCollect: true, Progress: > WorthIt }
        && area.Inventory.CanAddItem(building.Item.ResourceItem!));

    public Collection? FullCollection() => area.Buildings.Museum is { State.IsRuins: false } museum
        ? museum.GetSpecialization<SpecializationMuseum>()!.Collections.FirstOrDefault(collection => collection.CanBeRewarded)
        : null;

    public CatData? CatToCall() => CatsToCall().FirstOrDefault();

    /// <summary>Cats whose name tags are all found, and whose house has a free bed.</summary>
    public IEnumerable<CatData> CatsToCall() => area.Config.Cats.Where(cat =>
        area.CatCanBeSummoned(cat) && area.CheckRequirements(cat.Requirements)
        && area.Buildings.GetHouseForCat(cat)?.GetSpecialization<SpecializationCatHouse>() is { HasFreeSpace: true });

    /// <summary>
    /// The cat with the lowest level that can be fed. If there are several, a cat that hunts comes before one that stays at home.
    /// </summary>
    public Cat? CatToFeed() => IsSavedUp(area.Config.FoodItem) ? null
        : area.Cats.OrderBy(cat => cat.Level.Value).ThenBy(cat => cat.Data.ClassModel.Type).FirstOrDefault(cat => cat.Level.CanFeed());

    /// <summary>
    /// The hunting cats with the most energy. Null if their energy isn't enough to dig half the board, as most hunts require.
    /// </summary>
    public List<Cat>? HuntingTeam()
    {
        var hunts = area.TreasureHunting;
        var team = FittestDiggers(hunts.WaveConfig.GroupSize);
        var needed = hunts.WaveConfig.MapConfig.TilesAmount * hunts.LevelConfig.TileEnergy / 2;
        return team.Count > 0 && team.Sum(cat => cat.Energy.Value) >= needed ? team : null;
    }

    public List<Cat> FittestDiggers(int count) =>
        [.. area.Cats.Where(cat => cat.Data.ClassModel.Type == CatClassType.Adventurer)
            .OrderByDescending(cat => cat.Energy.Value).Take(count)];

    public bool IsDungeonLampFull() =>
        area.ThDungeon is { IsActivated: true, IsEnergyEnough: true } dungeon && dungeon.Energy >= dungeon.Config.Energy;

    /// <summary>
    /// The next building to buy or upgrade. If the most wanted one is too expensive, its price is put aside before the others are
    /// considered.
    /// </summary>
    /// <returns>The building is null if it has to be bought first.</returns>
    public (BuildingItem Item, Building? Building, BuildingParams Place)? Construction()
    {
        IReadOnlyItemArray? saving = null;
        foreach (var item in Wanted().SelectMany(FirstThings).Distinct())
        {
            var building = Standing(item);
            if (building is { State.IsUnderConstruction: true } or { IsBlocked: true }) continue;
            if (Next(item) is not { } step || !area.CheckRequirements(step.Requirements)) continue;
            if (step.Price?.Any(part => IsSavedUp(part.Item!)) == true) continue;

            if (step.Price?.All(part => Owned(part.Item!) - (saving?.GetAmount(part.Item!) ?? 0) >= part.Amount) == false)
                saving ??= step.Price;
            else if (building is not null) return (item, building, new(building.Position, building.Rotation));
            else if (new Ground(area).PlaceFor(item) is { } place) return (item, null, place);
        }
        return null;
    }

    /// <summary>The next decoration of the town's plan, or null while it isn't cheap.</summary>
    public (BuildingItem Item, BuildingParams Place)? Decoration()
    {
        var standing = area.Buildings.Select(building => (building.Item, building.Position)).ToHashSet();
        var wishes = from line in TownPlan.All
                     join item in area.Config.Buildings on line.Thing equals item.Name
                     where item.ItemCategory == ItemCategory.Decoration && !standing.Contains((item, line.Place.GridPosition))
                     where area.CheckRequirements(item.InitialState.Requirements)
                     select (item, line.Place);
        foreach (var (item, place) in wishes)
        {
            if (!IsCheap(item.InitialState.Price!)) return null;
            if (new Ground(area).IsFree(item, place)) return (item, place);
        }
        return null;
    }

    /// <summary>
    /// A building that can move to its place in the town's plan, because no darkness and no other building is there any more.
    /// </summary>
    public (Building Building, BuildingParams Place)? Move(Building? except = null)
    {
        foreach (var building in Movable().Where(building => building != except))
        {
            // A building that the plan doesn't know yet stays where it was put.
            if (TownPlan.Places[building.Item.Name].ToList() is not [var place, ..]) continue;
            var isThere = (place.GridPosition, place.GridRotation) == (building.Position, building.Rotation);
            if (!isThere && new Ground(area, inHand: building).IsFree(building.Item, place)) return (building, place);
        }
        return null;
    }

    /// <summary>
    /// A building to move or to turn, if a generated quest asks for that. Players may skip such a daily quest, but not a generated one: no
    /// new quests are generated until it is done.
    /// </summary>
    public (Building Building, BuildingParams Place)? MoveForJob()
    {
        var jobs = Asked<QuestCounter>().Where(job => job.Quest.IsGeneratedQuest).ToList();
        var (moves, turns) = (jobs.Exists(job => job is MoveBuilding), jobs.Exists(job => job is RotateBuilding));
        if (!moves && !turns) return null;
        int[] steps = moves ? [-1, 1] : [0];
        return (from building in Movable()
                let ground = new Ground(area, inHand: building)
                from step in steps
                let place = new BuildingParams(
                    new(building.Position.X + step, building.Position.Y), turns ? building.Rotation.Rotate() : building.Rotation)
                where ground.IsFree(building.Item, place)
                select ((Building, BuildingParams)?)(building, place)).FirstOrDefault();
    }

    /// <summary>The buildings that can be moved: no decorations, no ruins, and none that is under construction or in the dark.</summary>
    private IEnumerable<Building> Movable() => area.Buildings.Where(building =>
        building.Item.ItemCategory != ItemCategory.Decoration && !building.IsBlocked
        && building.State is { IsRuins: false, IsUnderConstruction: false });

    /// <summary>
    /// The buildings that the player wants: first those of active quests, then houses for waiting cats, the town hall, and the rest from
    /// the lowest level up.
    /// </summary>
    private IEnumerable<BuildingItem> Wanted()
    {
        var asked = Asked<UpgradeBuilding>().Select(task => task.Model).OfType<BuildingItem>();
        var beds = area.Config.Cats.Where(cat => area.CatCanBeSummoned(cat)).Select(cat => cat.House);
        var tenants = area.Config.Cats.Where(cat => area.IsCatSummoned(cat) || Owned(cat.Purchase.Item!) > 0)
            .Select(cat => cat.House).ToHashSet();
        var others = area.Config.Buildings
            .Where(item => item.ItemCategory != ItemCategory.Decoration)
            .Where(item => item.ItemCategory != ItemCategory.CatHouse || tenants.Contains(item))
            .OrderBy(item => item.ItemCategory != ItemCategory.TownHall).ThenBy(item => Standing(item)?.State.Level ?? 0);
        return asked.Concat(beds).Concat(others);
    }

    /// <summary>
    /// The given building, preceded by everything that has to be built first: required buildings, and storages that are too small for the
    /// price.
    /// </summary>
    private IEnumerable<BuildingItem> FirstThings(BuildingItem item)
    {
        if (Next(item) is not { } step) return [];
        var needed = step.Requirements.GetRequirements<HaveBuildingRequirement>()
            .Where(need => !area.CheckRequirements([need])).Select(need => need.BuildingModel);
        var small = (step.Price ?? new ItemArray()).Where(part => part.Amount > area.Inventory.GetLimit(part.Item!))
            .Select(part => area.Config.Buildings.First(storage =>
                storage.ItemCategory == ItemCategory.Storage && storage.ResourceItem == part.Item));
        return needed.Concat(small).Where(first => first != item).SelectMany(FirstThings).Append(item);
    }

    /// <summary>The counters of this type that belong to active quests.</summary>
    private IEnumerable<T> Asked<T>() where T : QuestCounter =>
        area.Quests.Where(quest => quest.IsActive).Select(quest => quest.Counter).OfType<T>();

    /// <summary>Whether an active quest asks for a full storage of this item, so that none of it may be spent.</summary>
    private bool IsSavedUp(Item item) => Asked<HaveResource>().Any(job => job.Model.ResourceItem == item);

    private Building? Standing(BuildingItem item) => area.Buildings.GetBuildingsByModel(item).FirstOrDefault();
    private BuildingUpgradeData? Next(BuildingItem item) => Standing(item) is { } building ? building.State.NextUpgrade : item.InitialState;
    private long Owned(Item item) => area.Inventory.GetItemAmount(item).Amount;

    private bool IsCheap(IReadOnlyItemArray price) =>
        price.All(part => Owned(part.Item!) >= part.Amount * (part.Item == area.Config.CoinItem ? SmallChange : 1));
}
