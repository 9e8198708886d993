using Game.Gameboard.Cats;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.WorldMap;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>
    /// Does what a new player's first minute is for, command by command: picks up the name tags that lie about, builds the first house,
    /// and calls the cat whose name it is.
    /// </summary>
    public CatObject CallLucky()
    {
        foreach (var gift in Area.Area.AreaRewards.ToList()) Do(new AreaReward.Collect(gift.Id));
        var lucky = Area.Config.Cats.First(cat => cat.Name == "CatLucky");
        Do(new Building.Purchase(lucky.House, new(new(26, 22), GridRotation.Rotate0)));
        var house = Area.Buildings.GetHouseForCat(lucky)!;
        View.AddBuilding(house);
        Until(() => house.State.IsConstructionCompleted);
        Do(new BuildingState.Finish(house));
        return View.GetCat(Do(new Cat.Summon(lucky, house)).Cat.Id)!;
    }
}
