using Moxa.Content;
using Moxa.Content.Packing;
using Moxa.Content.Playing;
using Moxa.Engine;
using Shared.GameArea.Area;
using Shared.Models;

namespace ContentTests;

public class PlayedTownTests
{
    private static readonly ModelDatabase Models = ModelDatabase.FromBytes(DesignPack.Write(Contents.Read(ContentFolder.Path).Design));

    [Fact]
    public void There_is_room_for_every_building()
    {
        var town = new PlayedTown(Models, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc));
        town.Do(new Expansion.DebugUnlock());
        foreach (var building in town.Data.Buildings.Where(building => town.Area.Buildings.GetBuildingCount(building) == 0))
        {
            var place = new Ground(town.Area).PlaceFor(building);
            Assert.True(place is not null, $"{building.Name} finds no place.");
            town.Area.Buildings.AddBuilding(building, place.Value);
        }
    }

    [Fact]
    public void A_keeper_builds_a_house_and_somebody_comes_out_of_the_box()
    {
        var keeper = new Keeper(new PlayedTown(Models, new DateTime(2027, 1, 4, 18, 0, 0, DateTimeKind.Utc)), 1);
        keeper.Play(TimeSpan.FromMinutes(5));
        Assert.Equal(["HouseLight", "CatLucky"], keeper.Diary.Days.Values.SelectMany(news => news).Take(2));
    }
}
