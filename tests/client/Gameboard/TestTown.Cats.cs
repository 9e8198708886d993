using System.Reflection;
using Game.Gameboard.Cats;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.WorldMap;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>The first cat of every game.</summary>
    public CatData Lucky => Area.Config.Cats.First(cat => cat.Name == "CatLucky");

    /// <summary>
    /// Plays a new player's first minute with commands: collects the tokens of the first cat, builds its house and summons it.
    /// </summary>
    public CatObject CallLucky()
    {
        CollectGifts();
        return View.GetCat(Do(new Cat.Summon(Lucky, BuildLuckysHouse())).Cat.Id)!;
    }

    /// <summary>Sets the energy of the cats, without a command for the server.</summary>
    public void SetEnergy(Func<Cat, long> value)
    {
        var set = typeof(Energy).GetMethod(nameof(SetEnergy), BindingFlags.Instance | BindingFlags.NonPublic)!;
        foreach (var cat in Area.Cats) set.Invoke(cat.Energy, [value(cat)]);
    }

    public void CollectGifts()
    {
        foreach (var gift in Area.Area.AreaRewards.ToList()) Do(new AreaReward.Collect(gift.Id));
    }

    public Building BuildLuckysHouse()
    {
        Do(new Building.Purchase(Lucky.House, new(new(26, 22), GridRotation.Rotate0)));
        var house = Area.Buildings.GetHouseForCat(Lucky)!;
        View.AddBuilding(house);
        Until(() => house.State.IsConstructionCompleted);
        Do(new BuildingState.Finish(house));
        return house;
    }
}
