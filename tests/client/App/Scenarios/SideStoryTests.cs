/*
 * Tests the stories beside the main one: the introductions of the dungeon and the mini-games, the
 * collecting of tokens, and the greetings and talks of summoned cats. Towns come from
 * TestTown.Introducing, from AfterMainStory, which builds a town whose main story counts as told,
 * or from a plain TestTown. Tests then trigger a piece, for instance with AskForMinigame or Call,
 * and let a FollowingPlayer or the passing time carry it on. WatchSpeech has to be called before
 * the talk it should catch, since it records only what is on the screen from then on.
 */
using Game.App.Scenarios;
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Highlights;
using Game.App.Scenarios.Story;
using Game.Gameboard;
using Game.Gameboard.Minigames;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.SelectTeam;
using Game.Utility;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.Platform.Scenarios;
using Shared.TreasureHunting;

namespace ClientTests;

public sealed class SideStoryTests
{
    private const string Guidance = "Minigames_GuidanceCat", Pick = "Minigames_Pick", Dungeon = "Features_Dungeon";

    [Fact]
    public void The_dungeon_and_the_mini_games_are_introduced_once()
    {
        using var town = TestTown.Introducing(days: 10, Dungeon, Guidance, Pick);
        var (player, published) = (new FollowingPlayer(town), HiredNames.Watch(town));
        var said = WatchSpeech(town);
        player.PlayUntilMarked(Dungeon);
        // The first argument is the subset: all ten lines must have been said, and other texts may
        // have been said besides.
        Assert.Superset(Enumerable.Range(1, 10).Select(line => TestTown.Say($"tutor_features.text.dungeon_{line}")).ToHashSet(), said);
        town.CloseDialogs();

        // The introduction may have run by itself while the player followed the dungeon's. Only if
        // it hasn't does a cat have to ask for its game.
        if (!town.Game.IsMarked(Guidance)) town.AskForMinigame("FriendGame");
        player.PlayUntilMarked(Guidance);
        town.AskForMinigame("WishGame");
        player.PlayUntilMarked("Minigames_");

        Assert.DoesNotContain(said, text => text.Contains('#') || text.Contains("XX_"));
        // The bare prefix "Features_" has a mark of its own beside that of the dungeon, and each
        // of the four must be counted exactly once.
        Assert.All([Dungeon, "Features_", Guidance, Pick], mark => Assert.Equal(1, town.Marks[mark]));
        // A cat's wish leads to one of two screens, depending on what is in the warehouse.
        Assert.True(published.Overlaps(HiredNames.OfWish));
        HiredNames.AssertPublished(HiredNames.OfSideStories.Except(HiredNames.OfWish), published);
    }

    [Fact]
    public void After_the_dungeons_lesson_any_cat_can_set_out()
    {
        using var town = TestTown.Introducing(days: 20, Dungeon);
        var player = new FollowingPlayer(town);
        player.PlayUntilMarked(Dungeon);
        // The player takes the cat with the most energy. Let that be the last one, whose card is beyond the edge of the screen.
        var last = town.Shown<ThSelectTeamPopup>()!.Object.AllInChildren<ChooseCatView>()[^1].CatContent.Cat!;
        town.SetEnergy(cat => cat == last ? cat.Energy.Total : 0);

        player.PlayUntil(() => town.Board.IsRunning);
        Assert.Contains(last, town.Board.DataProvider.Cats);
    }

    [Fact]
    public void The_dungeons_lesson_leads_back_to_the_town_when_the_lamp_is_empty()
    {
        using var town = TestTown.Introducing(days: 10, Dungeon);
        town.CloseDialogs();
        // Reflection also reaches a setter that tests can't call. The lamp is emptied before the
        // lesson is played, so the lesson meets the empty lamp when the hunt should start.
        typeof(ThDungeonManager).GetProperty(nameof(ThDungeonManager.Energy))!.SetValue(town.Area.ThDungeon, 0);
        var player = new FollowingPlayer(town);
        player.PlayUntilMarked(Dungeon);
        // The player has stopped at the mark, so the test itself picks the first cat and confirms.
        // Instead of a hunt, the popup about energy must open, and from there the highlights have
        // to lead home.
        town.Click("ThSelectTeamPopup/ChooseCatView_0");
        town.Click("ThSelectTeamPopup/ButtonGreen");
        town.UntilShown<ThEnergyPopup>();

        player.PlayUntil(StoryState.IsTownUncovered);
    }

    [Fact]
    public void The_hidden_bubble_of_the_cat_that_is_sought_is_not_painted_and_takes_no_click()
    {
        using var town = TestTown.Introducing(days: 10, Guidance);
        var player = new FollowingPlayer(town);
        town.AskForMinigame("FriendGame");
        // The search that begins may be another cat's, if that cat has asked first.
        player.PlayUntil(() => town.Game.Minigames.IsSearching);
        // The search keeps its target in the storage of the scenario's context, so this must be
        // read after the search has begun.
        var sought = ((SceneObject)ScenarioActor.Context!.Storage.GetValue(GuidanceSearchRule.TargetSlot)!).GetCatObject()!;
        // The check needs a bubble over the sought cat. If that cat has no game of its own, it is
        // asked for one here.
        if (sought.Unit.CurrentMinigame is null) town.AskForMinigame("SearchGame", sought);

        player.PlayUntil(() => OverlayDemon.Instance!.Shown.Any(node => node.Target == sought.Object));
        town.Run(seconds: 1);

        var bubble = town.BubbleOf(sought)!.Rect.GetCenterOfRectTransformInScreenSpace();
        // The hit test is made in the middle of the bubble. Hitting nothing passes, and so does
        // hitting an object that isn't within a BubblePopup.
        Assert.Null(town.World.Pointers.HitTest(bubble).Object?.InParents<BubblePopup>());
        Assert.Equal(0, town.HighlightOpacity());
    }

    [Fact]
    public void The_dungeon_is_not_introduced_while_its_entrance_lies_in_the_dark()
    {
        using var town = new TestTown();
        // The marks are set before the story is switched on and the town restarted, so the story
        // finds its conditions met from the start. Only the dark entrance then holds the
        // introduction back.
        town.Game.Mark(DarknessDispelling.StoryLine);
        town.Game.Mark("Unlock_Dungeon");
        town.HasStory = true;
        town.Restart();
        town.Run(seconds: 2);
        // The button can be found even now, so its presence alone must not start the introduction.
        Assert.NotNull(town.Find("ArchDangeBTN"));
        Assert.False(Tutorial.IsActive);

        // Uncovering the land has to be enough: the introduction begins within two seconds,
        // without another restart.
        town.Do(new Expansion.DebugUnlock());
        town.PlayUntil(() => Tutorial.IsActive, seconds: 2);
    }

    [Fact]
    public void An_introduction_whose_bubble_closes_lets_other_pieces_run()
    {
        using var town = TestTown.Introducing(days: 3, Guidance);
        town.CloseDialogs();
        town.AskForMinigame("FriendGame");
        town.PlayUntil(() => town.Shown<SpeechPopup>() is not null);

        // An hour goes by without an answer to the invitation. The piece must then end and free
        // the tutorial, but without its mark, as it wasn't told.
        town.Pass(seconds: 3600);

        town.PlayUntil(() => !Tutorial.IsActive, seconds: 10);
        Assert.False(town.Game.IsMarked(Guidance));
    }

    [Fact]
    public void An_invitation_makes_room_for_a_new_level()
    {
        using var town = TestTown.Introducing(days: 3, Guidance);
        town.CloseDialogs();
        town.AskForMinigame("FriendGame");
        town.PlayUntil(() => town.Shown<SpeechPopup>() is not null);
        _ = LevelUpPopup.TryOpen(reward: null);
        town.UntilShown<LevelUpPopup>();
        town.Run(seconds: 0.2);
        // The bubble has to give way while the new level is shown, and to come back within five
        // seconds once the reward is claimed.
        Assert.Null(town.Shown<SpeechPopup>());

        town.Click("LevelUpPopup/ClaimButton");
        town.PlayUntil(() => town.Shown<SpeechPopup>() is not null, seconds: 5);
    }

    [Fact]
    public void Each_arrival_of_the_Kings_tokens_starts_the_next_of_six_parts()
    {
        using var town = TestTown.Introducing(days: 3);
        town.CloseDialogs();
        var player = new FollowingPlayer(town);
        var token = StoryState.CatModel("CatKingArthur").Purchase.Select(1);
        // The seventh arrival is one more than there are parts. It still raises the count of the
        // common key to 7, but starts no tutorial and leaves no mark ending in "_7".
        for (var count = 1; count <= 7; count++)
        {
            TokenPopup.TryOpen([token]);
            town.UntilShown<TokenPopup>();
            town.UntilGone<TokenPopup>();
            Assert.Equal(count <= 6, Tutorial.IsActive);
            player.PlayUntil(() => !Tutorial.IsActive);
            Assert.Equal(count, town.Marks["TokenCollecting_CatKingArthur"]);
            Assert.Equal(count <= 6, town.Game.IsMarked($"TokenCollecting_CatKingArthur_{count}"));
        }
    }

    [Fact]
    public void A_summoned_cat_greets_on_its_card()
    {
        using var town = TestTown.Introducing(days: 3);
        town.CloseDialogs();
        var said = WatchSpeech(town);
        // The cat must have a greeting, be missing from the town and have a house with a free
        // place, or the summon couldn't take it in. Greetings are listed without the prefix, so
        // [3..] turns "CatMonk" into "Monk".
        var cat = town.Area.Config.Cats.First(model => CatGreeting.Cats.Contains(model.Name[3..]) && !StoryState.HasCat(model.Name)
            && town.Area.Buildings.GetHouseForCat(model) is { Specialization: SpecializationCatHouse { HasFreeSpace: true } });
        town.SetOwned(cat.Purchase.Item!, cat.Purchase.Amount);
        TokenPopup.TryOpen([cat.Purchase]);

        new FollowingPlayer(town).PlayUntilMarked(CatGreeting.StoryLine + cat.Name[3..]);

        // The mark uses the bare name, the text the full one in lower case: "CatMonk" would give a
        // mark ending in "Monk" and the text "summon.greeting.catmonk".
        var text = $"summon.greeting.{cat.Name.ToLowerInvariant()}";
        // Nothing else may be said between the summon and the mark, since the set has to consist
        // of just these two texts.
        Assert.Equal([TestTown.Say(text), TestTown.Say($"{text}_skill")], said);
        Assert.NotNull(town.Shown<CatViewPopup>());
    }

    [Theory, InlineData("Monk", "monk_factory"), InlineData("Bat", "batty_see_you"), InlineData("Elf", "elf_what_do_you_mean")]
    public void The_town_talks_to_a_story_cat_once_its_card_has_closed(string name, string lastLine)
    {
        using var town = AfterMainStory($"Cat{name}");
        var said = WatchSpeech(town);
        Call($"Cat{name}");

        new FollowingPlayer(town).PlayUntilMarked(CatSummoning.StoryLine + name);

        Assert.Contains(TestTown.Say($"summon.reaction.{lastLine}"), said);
    }

    [Fact]
    public void A_cat_that_is_summoned_while_the_story_waits_for_a_hunt_speaks_at_once()
    {
        using var town = AfterMainStory("CatMoon", "CatMonk");
        var player = new FollowingPlayer(town);
        Call("CatMoon");
        player.PlayUntilMarked(CatSummoning.StoryLine + "Moon_Intro");
        Call("CatMonk");

        player.PlayUntilMarked(CatGreeting.StoryLine + "Monk");
        Assert.Equal("CatMonk", StoryState.CatOnCard);
        player.PlayUntilMarked(CatSummoning.StoryLine + "Monk");
        // No hunt has been played yet, so both of Monk's pieces have run while Moon's story was
        // still waiting. Only the last step below lets the player go hunting.
        Assert.Equal(0, town.Area.TreasureHunting.GamesPlayed);
        player.PlayUntilMarked(CatSummoning.StoryLine + "Moon");
    }

    [Fact]
    public void The_Eyes_wait_for_a_hunt_with_the_cats_who_answer_them()
    {
        using var town = AfterMainStory("CatMoon");
        Call("CatMoon");
        string[] talks = [CatSummoning.StoryLine + "Moon_Intro", CatSummoning.StoryLine + "Monk"];
        // Both earlier talks must be over and no piece active. Otherwise a leftover could be taken
        // for the Eyes in the checks that follow.
        new FollowingPlayer(town).PlayUntil(() => !Tutorial.IsActive && talks.All(town.Game.IsMarked));
        // This team lacks CatMoon, so five seconds of hunting must start nothing. The second team
        // has her, and the dialogue begins.
        town.StartHunt(StoryState.FindCat("CatLucky")!, StoryState.FindCat("CatKitty")!);
        town.Run(seconds: 5);
        Assert.False(Tutorial.IsActive);

        town.LeaveHunt();
        town.StartHunt(StoryState.FindCat("CatMoon")!, StoryState.FindCat("CatLucky")!);
        town.UntilShown<MultiDialoguePopup>();
        Assert.Contains(TestTown.Say("tutor.text.t_dialog_never_find_others"), town.Texts());
    }

    [Fact]
    public void Cats_that_are_summoned_during_another_piece_introduce_themselves_on_their_next_cards()
    {
        using var town = AfterMainStory("CatMonk", "CatViking");
        // This piece occupies the tutorial until a value with this key is in the storage. While it
        // runs, the cats are summoned and their cards closed without a greeting.
        var piece = Tutorial.Scope.Isolate(Scenario.Present("end of the piece"), condition: null).Invoke(ScenarioActor.Context!);
        foreach (var name in (string[])["Monk", "Viking"])
        {
            Call($"Cat{name}");
            town.OpenBox();
            town.Run(seconds: 2);
            town.Click("CatViewPopup/CloseButton");
            town.UntilGone<CatViewPopup>();
        }
        // Only the presence of the value ends the piece, so any object would do. The restart then
        // checks that the greetings still due are remembered.
        ScenarioActor.Context!.Storage.SetValue("end of the piece", town);
        town.Restart();

        // The cards are opened in the reverse order of the summons, so a cat has to speak on its
        // own card and not when its turn in a queue comes.
        foreach (var name in (string[])["Viking", "Monk"])
        {
            new FollowingPlayer(town).PlayUntil(() => !Tutorial.IsActive && StoryState.IsTownUncovered());
            var said = WatchSpeech(town);
            town.OpenCard(StoryState.CatModel($"Cat{name}"));
            new FollowingPlayer(town).PlayUntilMarked(CatGreeting.StoryLine + name);
            Assert.Contains(TestTown.Say($"summon.greeting.cat{name.ToLowerInvariant()}"), said);
            Assert.Equal($"Cat{name}", StoryState.CatOnCard);
        }
    }

    [Fact]
    public void Every_cat_but_the_first_three_has_a_greeting()
    {
        using var town = new TestTown();
        var others = town.Area.Config.Cats.Select(cat => cat.Name[3..]).Except(["Lucky", "Kitty", "Moon"]);
        // Both sides are sorted, because only the set of names matters. A cat added to the
        // configuration without a greeting fails here, and so does a greeting without a cat.
        Assert.Equal(others.Order(), CatGreeting.Cats.Order());
        var texts = CatGreeting.Cats.Select(cat => $"summon.greeting.cat{cat.ToLowerInvariant()}");
        Assert.All(texts, text => Assert.DoesNotContain("XX_", TestTown.Say(text) + TestTown.Say($"{text}_skill")));
    }

    /// <summary>
    /// A new town after the main story. Its cats are summoned, except for some that have only their house and their tokens.
    /// </summary>
    private static TestTown AfterMainStory(params string[] missing)
    {
        var town = new TestTown();
        town.Game.Mark(DarknessDispelling.StoryLine);
        // Unless CatMoon is to be summoned by the test, her story counts as told, so that it can't
        // start by itself.
        if (!missing.Contains("CatMoon")) town.Game.Mark(CatSummoning.StoryLine + "Moon");
        // The missing cats come first, followed by those of the four usual ones that aren't among
        // them. For "CatViking" that gives Viking, Lucky, Kitty, Moon and Monk.
        string[] cats = [.. missing, .. ((string[])["CatLucky", "CatKitty", "CatMoon", "CatMonk"]).Except(missing)];
        foreach (var (place, cat) in cats.Select(StoryState.CatModel).Index())
        {
            // A house is added only where the town has none for the cat. Its place in the list
            // keeps the houses apart: 0 stands at x = 26, 1 at 30, 2 at 34.
            var house = town.Area.Buildings.GetHouseForCat(cat)
                ?? town.Area.Buildings.AddBuilding(cat.House, new(new(26 + 4 * place, 22), GridRotation.Rotate0));
            TestTown.SetBuildingState(house, level: 1);
            // A missing cat gets its full price in tokens, so a TokenPopup is all that its summon
            // still needs.
            if (missing.Contains(cat.Name)) town.SetOwned(cat.Purchase.Item!, cat.Purchase.Amount);
            else town.Area.Cats.AddCat(cat, house);
        }
        town.HasStory = true;
        // The story is switched on last, and the restart lets it begin with the houses, cats and
        // marks prepared above.
        town.RestartAsItIs();
        return town;
    }

    /// <summary>Shows the last token, which starts the summon.</summary>
    private static void Call(string cat) => TokenPopup.TryOpen([StoryState.CatModel(cat).Purchase]);

    /// <summary>Collects the texts of bubbles and dialogues.</summary>
    private static HashSet<string> WatchSpeech(TestTown town)
    {
        var said = new HashSet<string>();
        // The set is filled at the end of each frame and grows after it was returned, so callers
        // must read it after the play. Text that stays for many frames is kept once.
        town.World.On(Stage.FrameEnd, () =>
        {
            if (town.Shown<SpeechPopup>() is not null) said.Add(town.Texts("SpeechPopup/Bubble")[0]);
            if (town.Shown<MultiDialoguePopup>() is not null) said.UnionWith(town.Texts("MultiDialoguePopup/Messages"));
        });
        return said;
    }
}
