/*
 * Plays abilities and boosters in a running TestTown and compares the board, drawn back as text by
 * DrawnBoard.Picture, with an expected drawing. A test starts a hunt on a DrawnBoard, gets an
 * ability through Select or from the HUD, clicks tiles and lets time run before it looks at uses,
 * energy and messages. The tables Cases and BoosterCases are walked in loops whose rounds end with
 * GoHome, so that the next Start finds the town free. The board's messages pile up in _messages,
 * and a test that compares the whole list clears it first.
 */
using System.Numerics;
using Game.GameCamera;
using Game.TreasureHunting;
using Game.TreasureHunting.Boosters;
using Game.UI.TreasureHunting.ThHud;
using Shared.Assets;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Models;
using static Shared.TreasureHunting.Models.TreasureHuntingAbility;
using Ability = Game.TreasureHunting.Abilities.Ability;
using ThAbilities = Game.TreasureHunting.Abilities.ThAbilities;

namespace ClientTests;

/// <summary>Abilities and boosters on drawn boards. All cases of a table share one town, since a town takes longer than a hunt.</summary>
public sealed class AbilityTests : IDisposable
{
    /// <summary>
    /// Tiles count from 0, five to a row: 1, 3 and 13 hold 10, 30 and 20 coins, 4 and 9 the booster
    /// parts, 2 and 5 simple obstacles, 7 and 14 resistant ones, and 14 also the target. The clicks
    /// and expected boards in Cases rest on this layout, so a change here means working out the
    /// table again.
    /// </summary>
    internal const string Drawing = "S1o3b/o#X#b/...2Y";

    /// <summary>The index of a tile that is cleared before each case, but that the team can't reach.</summary>
    internal const int Island = 8;

    /// <summary>
    /// More than the 12 tiles on the board, so an ability with this power takes all that suit it
    /// and the result doesn't depend on chance.
    /// </summary>
    private const int All = 99;
    private const string Untouched = "_#o##/o#X_#/...#X";

    /// <summary>
    /// If the result depends on chance, After lists all possible boards, separated by '|'. Gathered and Left say how many of the 60 coins
    /// were gathered, and how many are still on the board.
    /// </summary>
    internal static readonly (TreasureHuntingAbility Type, int Power, int Click, string After, int Gathered, int Left)[] Cases =
    [
        (HighlightMaxResource, 2, 0, "_#om#/o#X_#/...mX", 0, 60),
        (HighlightRandomBooster, All, 0, "_#o#m/o#X_m/...#X", 0, 60),
        (HighlightRandomTarget, 0, 0, "_#o##/o#X_#/...#m", 0, 60),
        (HighlightRandomTargetArea, 1, 0, "_#o##/o#X_#/...#m|_#o##/o#X_m/...#X|_#o##/o#X_#/...mX", 0, 60),
        (IncreaseReward, 50, 3, "_#om#/o#X_#/...#X", 0, 75),
        (OpenAnyEmptyTile, 1, 13, "_#o##/o#X_#/..._X", 20, 40),
        (OpenAnyRandomTiles, All, 0, "_____/__X__/..._X", 60, 0),
        (OpenEmptyTile, 1, 1, "__o##/o#X_#/...#X", 10, 50),
        (OpenRandomEmptyTiles, All, 0, "__o__/o_X__/..._X", 60, 0),
        (OpenRandomEmptyTilesAdjacentToAllOpenTiles, All, 0, "__o_#/o#X__/..._X", 60, 0),
        (OpenRandomEmptyTilesAdjacentToBooster, All, 0, "_#o_#/o#X_#/...#X", 30, 30),
        (OpenRandomEmptyTilesAdjacentToGroup, All, 0, "__o##/o#X_#/...#X", 10, 50),
        (OpenRandomTilesWithObstacle, 1, 0, "_#_##/o#X_#/...#X|_#o##/_#X_#/...#X", 0, 60),
        (RemoveObstacle, 1, 2, "_####/o#X_#/...#X", 0, 60),
        (RemoveRandomObstacle, All, 0, "_####/##X_#/...#X", 0, 60),
        (ShowTileContent, 1, 3, Untouched, 0, 60),
        (StealRewardPart, 45, 1, Untouched, 5, 55),
        (TeleportToTile, 1, 2, "_#_##/o#X_#/...#X", 0, 60),
    ];

    /// <summary>
    /// Resistant obstacles survive in each of these rows. A simple one may vanish while its tile
    /// stays closed, so that 'o' becomes '#', as with Booster3T3, or be cleared along with its
    /// tile, as with Booster4T1. The two Booster3T2 boards differ at tile 12, two rows below the
    /// middle part: with an obstacle it loses just that, without one it opens.
    /// </summary>
    internal static readonly (ThBoosterType Type, string Drawing, string After)[] BoosterCases =
    [
        (ThBoosterType.Booster2T1, "Sbb#/#oo./###Y", "____/#oo./###X"),
        (ThBoosterType.Booster3T1, "Sbbb#/#oo#./####Y", "_____/_oo_./####X"),
        (ThBoosterType.Booster3T2, "Sbbb#/#XXX./##o#Y", "_____/_XXX./####X"),
        (ThBoosterType.Booster3T2, "Sbbb#/#XXX./..#.Y", "_____/_XXX./.._.X"),
        (ThBoosterType.Booster3T3, "Sbbb#/oXXX./##o#Y", "_____/#XXX./####X"),
        (ThBoosterType.Booster4T1, "Sbbbb/XXXXX/o#o#Y", "_____/XXXXX/____X"),
        (ThBoosterType.Booster4T2, "Sbbbb/XXXXX/o###Y", "_____/XXXXX/____X"),
        (ThBoosterType.Booster4T2, "Sbbbb/XXXXY", "_____/XXXXX"),
    ];

    private readonly TestTown _town = new();
    private readonly List<string> _messages = [];

    /// <summary>
    /// xUnit creates the class anew for each test, so tests don't share a town. The handler is
    /// attached once, which relies on the town keeping the same game object from one hunt to the
    /// next.
    /// </summary>
    public AbilityTests()
    {
        _town.CallLucky();
        Board.MessageShown += message => _messages.Add(message.TextID!);
    }

    private TreasureHuntingGame Board => _town.Board;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Each_ability_changes_its_tiles_for_one_use_and_no_energy()
    {
        foreach (var (type, power, click, after, gathered, left) in Cases)
        {
            new DrawnBoard(Drawing).Start(_town);
            // This must come before the ability is selected. The second cleared area tells apart
            // abilities that look alike: the one for tiles adjacent to all open tiles also opens
            // 3, 9 and 13 around the island, while the one for the group opens only tile 1.
            Board.CleanTile(Board.TileMap.GetTile(Island)!);
            var ability = Select(_town, type, power);
            // The wrong click has to come first, because the right one uses up the selection.
            if (ability.UseTileHighlight) ClickWrongTile(ability, click);
            _town.ClickTile(click);
            _town.Run(seconds: 4);

            // Where chance decides, any one of the listed boards will do.
            // OpenRandomTilesWithObstacle with power 1, for example, opens either tile 2 or tile
            // 5.
            Assert.True(after.Split('|').Contains(DrawnBoard.Picture(Board)), $"{type} leaves {DrawnBoard.Picture(Board)}.");
            // The type stands on both sides only so that a failure names the case.
            Assert.Equal((type, gathered), (type, Board.Backpack.GatheredItems.GetAmount(_town.Area.Config.CoinItem)));
            // Stealing 45% of the 10 coins on tile 1 gives 4.5, rounded up to 5, and leaves 55.
            // Raising the 30 coins on tile 3 by 50% makes them 45, so that the board holds 75.
            Assert.Equal((type, left), (type, Board.Backpack.ItemInfos.Sum(item => item.ActualAmount)));
            // Model.Attempts is the full number of uses and stays as it is, while ability.Attempts
            // counts down.
            Assert.Equal((ability.Model.Attempts - 1, 0), (ability.Attempts, Board.Energy.TotalEnergySpent));
            Assert.False(Board.Abilities.IsAbilitySelected);
            Assert.DoesNotContain(Board.TileMap.Tiles, tile => tile.IsSelected);
            Assert.Equal(type == ShowTileContent, _town.World.Active<PreviewItem>().Count > 0);
            GoHome();
        }
    }

    [Fact]
    public void Different_marks_stand_side_by_side_around_the_middle_of_their_tile()
    {
        new DrawnBoard(Drawing).Start(_town);
        // Four uses must leave two marks: HighlightMaxResource comes twice but marks the tile
        // once, and ShowTileContent shows a preview, which isn't counted as a BoardEffect. Tile 3
        // has the most coins, so the highlight lands on it too.
        foreach (var type in new[] { ShowTileContent, HighlightMaxResource, IncreaseReward, HighlightMaxResource })
        {
            Select(_town, type, power: 1);
            _town.ClickTile(3);
            _town.Run(seconds: 4);
        }
        var tile = Board.TileMap.GetTile(3)!;
        var marks = tile.Object.AllInChildren<BoardEffect>().ConvertAll(mark => mark.Transform.Position - tile.Transform.Position);
        Assert.Equal(2, marks.Count);
        // Offsets of about +1 and -1 along one line differ by 2 and add up to 0. The first check
        // thus proves the gap between the marks, the second that the tile's middle lies halfway.
        Assert.InRange((marks[0] - marks[1]).Length(), 1.9f, 2.1f);
        Assert.InRange((marks[0] + marks[1]).Length(), 0, 0.1f);
    }

    [Fact]
    public void Without_a_suitable_tile_no_ability_spends_a_use()
    {
        // The only tile is the start, which is already cleared, so there is nothing to open, mark
        // or take, and nowhere to teleport to.
        new DrawnBoard("S").Start(_town);
        foreach (var type in Enum.GetValues<TreasureHuntingAbility>().Except([None]))
        {
            var ability = Select(_town, type, power: 1);
            // Clearing after Select shows that the message comes from the click. The same click
            // also drops the selection.
            _messages.Clear();
            _town.ClickTile(0);
            Assert.Equal(["th.ability.notiles"], _messages);
            Assert.Equal((ability.Model.Attempts, false), (ability.Attempts, Board.Abilities.IsAbilitySelected));
        }
    }

    [Fact]
    public void A_tile_that_was_reserved_after_a_skill_was_selected_costs_no_use()
    {
        new DrawnBoard("S#").Start(_town);
        var ability = Select(_town, OpenAnyEmptyTile, power: 1);
        // The tile was still suitable when the ability was selected, so the ability has to look at
        // it again on the click instead of relying on what it found before.
        Board.TileMap.SetReserved(Board.TileMap.GetTile(1)!);
        _town.ClickTile(1);
        Assert.Equal(ability.Model.Attempts, ability.Attempts);
    }

    [Fact]
    public void The_price_of_a_tile_falls_when_a_skill_takes_its_obstacle()
    {
        new DrawnBoard("SoY").Start(_town);
        _town.ClickTile(1);
        var tile = Board.TileMap.GetTile(1)!;
        var price = tile.RequiredEnergy;
        // By the rules of the drawing the obstacle adds 4 to the base price of 2. The popup is
        // already open when the obstacle goes, so it has to refresh its button by itself.
        Assert.Contains($"{price}", _town.Texts("TotalEnergyButton"));
        tile.RemoveObstacle();
        _town.Run(seconds: 0.1);
        Assert.NotEqual(price, tile.RequiredEnergy);
        Assert.Contains($"{tile.RequiredEnergy}", _town.Texts("TotalEnergyButton"));
    }

    [Fact]
    public void A_teleport_waits_for_the_dig_and_brings_the_cats_themselves_to_the_tile()
    {
        // The gap at tile 3 cuts tiles 4, 5 and 11 off from the start. The team can land on 4 or
        // 5, but not on 2 or 11, which have resistant obstacles.
        new DrawnBoard("S#X.o#/.....Y").Start(_town);
        _town.ClickTile(1);
        _town.Click("RequiredEnergyPopup/TotalEnergyButton");
        // The dig at tile 1 has been ordered but not waited for. Both possible pictures show tile
        // 1 cleared, so the teleport must not cancel it.
        Select(_town, TeleportToRandomTile, power: 1);
        _town.ClickTile(0);
        _town.UntilTeamRests();

        var tile = Board.TileMap.GetTile(Board.Group.Index)!;
        Assert.Equal(tile.Index == 4 ? "__X._#/.....X" : "__X.o_/.....X", DrawnBoard.Picture(Board));
        Assert.InRange((Board.Group.CatInfos[0].Transform.Position - tile.Transform.Position).Length(), 0, 1);
        // 9 minus the index gives the other one of tiles 4 and 5. It borders the landing place, so
        // the team must now be able to reach it.
        Assert.Contains(Board.TileMap.GetTile(9 - tile.Index), Board.TileMap.GroupSelectableTiles);
    }

    [Fact]
    public void After_a_teleport_the_player_sees_the_whole_board_and_the_distance_from_there()
    {
        new DrawnBoard("S####/#####/#####/####Y").Start(_town);
        // The view at the start of the hunt is the yardstick: once the transition is over, the
        // camera must be back there and not close to the team.
        var view = CameraManager.MainCamera!.Transform.Position;
        Select(_town, TeleportToTile, power: 1);
        _town.ClickTile(9);
        _town.UntilTeamRests();
        _town.PlayUntil(() => _town.Game.Cameras.MainCameraState != CameraState.Transition);
        Assert.Equal(9, Board.Group.Index);
        Assert.InRange(Vector3.Distance(view, CameraManager.MainCamera.Transform.Position), 0, 0.1f);
        var whiskers = _town.Find("ThHudPopup/Sense")!.Object.Get<THSpiderSenseIndicator>()!;
        // Tile 9 ends the second row and the target, tile 19, ends the fourth. It is two rows
        // away, which counts as nearby but not as adjacent.
        Assert.Equal(THSpiderSenseIndicator.DistanceValue.Nearby, whiskers.Distance);
    }

    [Fact]
    public void A_cats_own_skill_is_chosen_on_the_hud_and_goes_with_its_last_use()
    {
        new DrawnBoard("S###Y").Start(_town);
        // The skill has two uses. Assert.Single proves that it is still offered before each of
        // them, and the check after the loop that it disappears with the second.
        for (var tile = 1; tile <= 2; tile++)
        {
            Assert.Equal(OpenEmptyTile, Assert.Single(Board.Abilities.SkillsAbilities).Type);
            _town.Click("ThHudPopup/Ability_0");
            _town.ClickPixel(_town.Hand.Pointer);           // A double click neither deselects it nor closes its tooltip.
            _town.Run(seconds: 0.5);
            Assert.Contains(TestTown.Say("th.ability.click.marked"), _town.Texts());
            _town.ClickTile(tile);
        }
        Assert.Equal("___#X", DrawnBoard.Picture(Board));
        Assert.Empty(Board.Abilities.SkillsAbilities);
    }

    [Fact]
    public void Each_booster_clears_its_tiles_for_free_when_its_last_part_is_found()
    {
        foreach (var (type, drawing, after) in BoosterCases)
        {
            new DrawnBoard(drawing) { Booster = type }.Start(_town);
            var parts = Board.Boosters.GetBoostersTiles().ToList();
            _messages.Clear();
            foreach (var part in parts) Board.CleanTile(part);
            Assert.Equal([.. Enumerable.Repeat("th.booster.foundapart", parts.Count - 1), "th.booster.activate"], _messages);
            Assert.Equal(parts.Count, _town.World.Active<BoosterObject>().Count);
            // Right after the last part is found, the tiles to be opened are already cleared or
            // reserved, so nothing else can claim them while the effect plays. Their number must
            // match the '_' in the final board.
            Assert.Equal(after.Count('_'), DrawnBoard.Picture(Board).Count(sign => sign is '_' or 'r'));
            _town.Run(seconds: 4);
            Assert.Equal((type, after), (type, DrawnBoard.Picture(Board)));
            Assert.Equal((0, 0), (Board.Energy.TotalEnergySpent, _town.World.Active<BoosterObject>().Count));
            GoHome();
        }

        // The generator never lays out this booster, so the test builds it.
        new DrawnBoard("SXo#o/XX#oY").Start(_town);
        // With a single part on the start tile, one TryAddPart completes the booster. It is driven
        // by hand here, not through Board.Boosters, and opens all tiles but those with resistant
        // obstacles, however far away they are.
        var booster = new Booster5T1();
        booster.Initialize([0], template: null);
        booster.TryAddPart(Board.TileMap.GetTile(0)!);
        Assert.True(booster.HandleFrameUpdate(0));
        _town.Run(seconds: 4);
        Assert.Equal("_X___/XX__X", DrawnBoard.Picture(Board));
    }

    /// <summary>Selects the ability that the design data has for this type, after changing its power.</summary>
    internal static Ability Select(TestTown town, TreasureHuntingAbility type, int power)
    {
        // First throws if no cat skill in the design data has this type at level 0, so a new
        // ability type needs a skill before the loop over all types can pass.
        var skill = town.Area.Config.CatSkills.First(skill => skill.GetThAbilityForLevel(0)?.Type == type);
        var model = skill.GetThAbilityForLevel(0)!;
        // Reflection writes Power whether or not its setter is open to the tests. The changed
        // model then goes into the Skill, so the ability works with the new power.
        typeof(TreasureHuntingAbilityModel).GetProperty(nameof(model.Power))!.SetValue(model, power);
        var ability = ThAbilities.CreateAbility(new Skill(model, skill.Icon));
        town.Board.SelectAbility(ability);
        return ability;
    }

    /// <summary>
    /// Expects the right tile to be highlighted, then clicks the island, which is already cleared.
    /// The refusal must cost no use and keep the ability selected, since the caller clicks the
    /// right tile next.
    /// </summary>
    private void ClickWrongTile(Ability ability, int rightTile)
    {
        Assert.True(Board.TileMap.GetTile(rightTile)!.IsSelected);
        _town.ClickTile(Island);
        Assert.Equal(("th.ability.wrongtile", ability.Model.Attempts), (_messages[^1], ability.Attempts));
        Assert.True(Board.Abilities.IsAbilitySelected);
    }

    private void GoHome()
    {
        Board.FinishGame();
        _town.UntilHome();
    }

    /// <summary>
    /// Stands in for a cat's skill, so that an ability can be created without a cat that has
    /// learned it.
    /// </summary>
    private sealed record Skill(TreasureHuntingAbilityModel ThAbilityModel, SpriteRef ThSpriteRef) : IThAbility
    {
        public bool IsThAbility => true;
        public TreasureHuntingAbility ThAbilityType => ThAbilityModel.Type;
    }
}
