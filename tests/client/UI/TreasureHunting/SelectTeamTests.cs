/*
 * Covers the way from the hunt button through the briefing to the team selection, and for the
 * dungeon also the purchase of energy there. Most tests enter through OpenTeamSelection, which
 * returns the cats in the order of their cards, so that an index means the same cat in the list
 * and in the names ChooseCatView_0, ChooseCatView_1 and so on. Start commands are recorded, or
 * provoked to fail, to compare the chosen team with what the game receives.
 */
using Game.UI.Common;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.SelectTeam;
using Moxa.Engine.Input;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using static ClientTests.TestTown;

namespace ClientTests;

public sealed class SelectTeamTests
{
    [Fact]
    public void The_briefing_lists_the_board_and_keeps_its_tokens_anonymous()
    {
        using var town = Settled(days: 30);
        var hunts = town.Area.TreasureHunting;
        Assert.Contains($"{hunts.GamesPlayed + 1}", town.Texts("ArchThBTN"));
        town.Click("ArchThBTN");
        var briefing = town.UntilShown<ThBriefingPopup>();

        // Sums the amounts per item but puts the tokens together under one name. Amounts of 3 and
        // 1 for one item and 2 and 5 for two tokens give cells of 4 and 7. False sorts before true
        // and the sort is stable, so the token cell comes last and the others keep their order.
        var expected = hunts.Map.ItemInfos
            .GroupBy(info => info.Item.ItemCategory == ItemCategory.Token ? "Token" : info.Item.Name)
            .OrderBy(kind => kind.Key == "Token")
            .Select(kind => ($"{kind.Key}ItemView", $"{kind.Sum(info => info.InitialAmount)}"));
        var cells = briefing.Object.AllInChildren<ItemView>().Select(cell => cell.Object.Name);
        Assert.Equal(expected, cells.Select(cell => (cell, town.Texts(cell).Single())));
        Assert.Contains(Say("dig.goal", ("value", hunts.Map.TargetInfos.Count)), town.Texts());
        Assert.Null(town.Find("EventChest"));
        Assert.False(town.Game.UI.IsPopupQueuePaused);
    }

    [Fact]
    public void The_team_stands_in_the_order_of_choice_without_gaps()
    {
        using var town = Settled(days: 30);
        var size = town.Area.TreasureHunting.WaveConfig.GroupSize;
        var starts = town.RecordCommands<TreasureHuntingManager.StartGame>();
        var cats = OpenTeamSelection(town);
        Assert.Equal(town.Area.Cats.Count(cat => cat.Data.ClassModel.Type == CatClassType.Adventurer), cats.Count);
        Assert.Null(town.Find("SelectedCat_0"));
        // Without a cat the button must not start anything, so the selection stays open.
        town.Click("ButtonGreen");
        Assert.True(town.Shown<ThSelectTeamPopup>()!.IsOpened);

        // The loop clicks one card more than the team has slots. The last click is refused with a
        // message that names that cat, and the energy shown remains the sum of the others.
        for (var i = 0; i <= size; i++) town.Click($"ChooseCatView_{i}");
        Assert.Contains(Say("th.start.GroupFull", ("id_cat", cats[size].Data.TitleID)), town.Texts());
        Assert.Contains(cats.Take(size).Sum(cat => cat.Energy.Value).FormatCounterText(), town.Texts("ThSelectTeamPopup/Hunt"));

        // Emptying the first slot moves the others up, so the last slot becomes free. With three
        // slots, cats 0, 1 and 2 become 1 and 2, and adding cat 3 gives 1, 2, 3, which is what
        // Skip and Take expect.
        town.Click("TeamSlot_0");
        Assert.Null(town.Find($"SelectedCat_{size - 1}"));
        town.Click($"ChooseCatView_{size}");
        town.Click("ButtonGreen");
        town.PlayUntil(() => starts.Count > 0);
        Assert.Equal(cats.Skip(1).Take(size), starts.Single().Cats);
    }

    [Fact]
    public void The_cats_go_on_resting_while_the_player_chooses()
    {
        using var town = Settled(days: 30);
        town.StartHunt();
        // Spending the energy before leaving makes sure that there is a tired cat whose energy can
        // still rise.
        town.Board.Energy.ToSpend(town.Board.Energy.Energy);
        town.LeaveHunt();
        town.UntilTownIsFree();
        var cats = OpenTeamSelection(town);
        var tired = cats.IndexOf(cats.MinBy(cat => cat.Energy.Value)!);
        var before = cats[tired].Energy.Value;
        var view = town.Shown<ThSelectTeamPopup>()!.Object.AllInChildren<ChooseCatView>()[tired];
        view.HandleClick();

        // Lets a long rest pass in one step. The short run after it gives the open dialog time to
        // refresh.
        town.World.Step(3600);
        town.Run(seconds: 1);
        var energy = cats[tired].Energy.Value;
        Assert.True(energy > before);
        // The refresh must not drop the choice. The new energy has to appear on the card, in the
        // team slot and in the total.
        Assert.True(view.IsSelected);
        Assert.Contains(town.Texts($"ChooseCatView_{tired}"), text => text.StartsWith($"{energy} / ", StringComparison.Ordinal));
        Assert.Contains($"{energy}", town.Texts("TeamSlot_0"));
        Assert.Contains($"{energy}", town.Texts("ThSelectTeamPopup/Hunt"));
    }

    [Fact]
    public void A_double_click_adds_a_cat_and_empties_only_one_slot()
    {
        using var town = Settled(days: 30);
        OpenTeamSelection(town);
        // Each place is clicked twice at the same pixel. The second click on a card must not
        // remove the cat again, and the second on the slot must not remove the cat that has moved
        // up. Two cats less one leaves one.
        foreach (var place in (string[])["ChooseCatView_0", "ChooseCatView_1", "TeamSlot_0"])
        {
            town.Click(place);
            town.ClickPixel(town.Hand.Pointer);
        }
        Assert.Single(town.Shown<ThSelectTeamPopup>()!.Object.AllInChildren<ChooseCatView>(), card => card.IsSelected);
    }

    [Theory, InlineData("ButtonGreen"), InlineData("TeamSlot_0")]
    public void Starting_without_a_team_asks_for_a_cat(string button)
    {
        using var town = Settled(days: 3);
        OpenTeamSelection(town);
        // Both the start button and an empty slot must answer with the same request for a cat.
        town.Click(button);
        Assert.Contains(Say("th.start.GroupEmpty"), town.Texts());
        Assert.Null(town.Find("SelectedCat_0"));
    }

    [Fact]
    public void A_refused_start_opens_the_selection_again_with_empty_slots()
    {
        using var town = Settled(days: 3);
        // The refused start reports an error, which the test waits for below, so errors have to be
        // allowed here.
        town.ExpectsErrors = true;
        OpenTeamSelection(town);
        town.Click("ChooseCatView_0");
        // Start a hunt that the board doesn't notice, so that the rules refuse the hunt that the player starts.
        town.Area.Dispatcher.RemoveListener<TreasureHuntingManager.StartGame>(town.Board);
        town.Do(new TreasureHuntingManager.StartGame([town.Area.Cats[^1]]));

        town.Click("ButtonGreen");
        town.PlayUntil(() => !town.Errors.IsEmpty);
        town.UntilShown<ThSelectTeamPopup>();

        // The selection starts afresh after the refusal, and the queue must be running again, or
        // the player could open no further dialogs.
        Assert.Null(town.Find("SelectedCat_0"));
        Assert.False(town.Game.UI.IsPopupQueuePaused);
    }

    [Fact]
    public void The_dungeon_needs_more_energy_than_its_start_costs_and_sells_it()
    {
        using var town = Settled(days: 30);
        var dungeon = town.Area.ThDungeon;
        town.StartDungeon();
        // Leaves exactly the start cost: with 100 in store and a cost of 20, it spends 80. The
        // entrance is then unlit, so having just the cost is not enough.
        town.Board.Energy.ToSpend(town.Board.Energy.Energy - dungeon.Config.StartCostEnergy);
        town.Board.FinishGame();
        town.UntilHome();
        town.CloseDialogs();
        Assert.False(town.View.Dungeon.IsLit);

        town.Click("ArchDangeBTN");
        town.UntilShown<DungeonBriefingPopup>();
        town.Click("DungeonBriefingPopup/TeamButton");
        town.UntilShown<ThSelectTeamPopup>();
        town.Click("ChooseCatView_0");
        town.Click("ButtonGreen");
        town.UntilShown<ThEnergyPopup>();
        // Declining the offer must lead back to the selection, which is still open underneath.
        town.Press(Key.Escape);
        town.UntilGone<ThEnergyPopup>();
        Assert.True(town.Shown<ThSelectTeamPopup>()!.IsOpened);

        // Worked out before the purchase, since the purchase changes the balance that it starts
        // from.
        var glintsAfter = town.Area.CurrentPremium.Amount - dungeon.CostOfRecharge.Amount;
        town.Click("DungeonPanel/RestoreButton");
        town.Run(seconds: 0.3);
        town.ClickPixel(town.Hand.Pointer);         // The second half of a double click leaves the dialog open.
        town.Run(seconds: 0.5);
        town.Click("ThEnergyPopup/RestoreButton");
        town.PlayUntil(() => dungeon.Energy == dungeon.Config.Energy);
        town.Run(seconds: 0.1);
        Assert.Equal(glintsAfter, town.Area.CurrentPremium.Amount);
        // The text is written out in full, so it has to change along with the configured maximum.
        Assert.Equal(["120 / 120"], town.Texts("EnergyCurrent"));
        Assert.Null(town.Find("DungeonPanel/RestoreButton"));
        Assert.True(town.View.Dungeon.IsLit);

        town.Click("ChestItem");
        Assert.Contains(Say("dungeon.label.ChestConsist"), town.Texts());
        town.Click("ButtonGreen");
        town.UntilOnBoard();
        // The purchase filled the store, and the start takes its cost from it, so the board begins
        // with the difference.
        Assert.Equal(dungeon.Config.Energy - dungeon.Config.StartCostEnergy, town.Board.Energy.Energy);
    }

    /// <returns>The cats in the order of their cards.</returns>
    private static List<Cat> OpenTeamSelection(TestTown town)
    {
        // The briefing has to be open before its button is clicked, and the cards exist only once
        // the selection is shown.
        town.Click("ArchThBTN");
        town.UntilShown<ThBriefingPopup>();
        town.Click("ThBriefingPopup/TeamButton");
        return [.. town.UntilShown<ThSelectTeamPopup>().Object.AllInChildren<ChooseCatView>().Select(card => card.CatContent.Cat!)];
    }
}
