/*
 * Disturbs the main story at a chosen moment and checks that it recovers. A test usually lets the
 * player follow the highlights up to that moment, then acts on the town directly by a click, a
 * key, a restart or a change of its data, and finally looks at the highlights, the marks or the
 * camera. The test framework creates a new instance for each test case, so each has its own town
 * and player, and Dispose ends the town.
 */
using System.Numerics;
using Game.App;
using Game.App.Scenarios;
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Highlights;
using Game.App.Scenarios.Story;
using Game.Gameboard;
using Game.GameCamera;
using Game.Localization;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.Events;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine.Input;

namespace ClientTests;

/// <summary>What may go wrong in the middle of the main story.</summary>
public sealed class StoryMishapTests : IDisposable
{
    private const string Story = DarknessDispelling.StoryLine;

    private readonly TestTown _town = new(story: true);
    private readonly FollowingPlayer _player;

    /// <summary>
    /// The player needs the finished town, and a field initializer can't refer to another instance
    /// field, so it is created here.
    /// </summary>
    public StoryMishapTests() => _player = new(_town);
    public void Dispose() => _town.Dispose();

    /// <summary>
    /// Read anew from the overlay at each use. Tests that compare it with a list pattern demand
    /// that nothing else is highlighted, while those that use Contains allow further targets.
    /// </summary>
    private static string[] Highlighted => [.. OverlayDemon.Instance!.Shown.Select(node => node.Target.Name)];

    [Fact]
    public void The_intro_is_shown_again_after_a_restart_before_its_end()
    {
        _player.PlayUntil(() => _town.Shown<MovieIntroPopup>() is not null);
        _town.Restart();
        _town.UntilShown<MovieIntroPopup>();
        // The seconds count from the second showing. At 19 the text about the lamp is still there
        // and nothing is marked; at 21 the movie has ended and has its mark. So the restart plays
        // it from the beginning.
        _town.Run(seconds: 19);
        Assert.Contains(TestTown.Say("tutor.intro.lamp"), _town.Texts());
        Assert.Empty(_town.Marks);
        _town.Run(seconds: 2);
        Assert.Equal([Story + "IntroMovie"], _town.Marks.Keys);
    }

    [Fact]
    public void A_reload_in_the_middle_of_a_stage_marks_nothing()
    {
        _player.PlayUntil(() => Highlighted is ["ConfirmBuildingButton"]);
        _town.BeginAnew(Bootstrap.App!.Reload);
        _town.Run(seconds: 2);
        // The reload cuts off the stage that leads to Open_Gift. An aborted stage must not count
        // as told, and the player must still be able to complete it afterwards.
        Assert.Equal([Story + "IntroMovie"], _town.Marks.Keys);
        _player.PlayUntilMarked(Story + "Open_Gift");
    }

    [Fact]
    public void A_new_house_can_be_moved_but_its_confirm_button_isnt_highlighted_over_occupied_land()
    {
        _player.PlayUntil(() => Highlighted is ["ConfirmBuildingButton"]);
        var house = _town.View.EditableBuilding!;
        var rotation = house.Interaction.EditRotation;
        _town.Click("BuildingEditButtonsPopup/RotateButton");
        Assert.NotEqual(rotation, house.Interaction.EditRotation);
        // Taken after the rotation, as the place to which the house returns once it has been tried
        // on the town hall.
        var freePlace = house.Transform.Position;

        Carry(_town.BuildingNamed("TownHall").GetObject()!.Transform.Position);
        Assert.False(house.Interaction.IsPositionFree);
        // Over occupied land the button can't be the next step, so the highlight has to go. It
        // must come back as soon as the house stands on free ground.
        Assert.Empty(Highlighted);

        Carry(freePlace);
        Assert.Equal(["ConfirmBuildingButton"], Highlighted);
        // Giving up the placement must not strand the story: the highlights have to lead the
        // player to the same mark again.
        _town.Click("BuildingEditButtonsPopup/CancelButton");
        _player.PlayUntilMarked(Story + "Open_Gift");

        void Carry(Vector3 place)
        {
            // The destination has to be in view before it can be the end of a drag. The pixels are
            // worked out for each drag anew, because the camera may have moved in between.
            _town.LookAt(place);
            // Drag twice: the first drag starts at the edge of the screen, which scrolls the camera, so the house misses its place.
            for (var drag = 0; drag < 2; drag++) _town.DragPixel(PixelOf(house.Transform.Position), PixelOf(place));
            _town.Run(seconds: 1);
        }

        static Vector2 PixelOf(Vector3 place) => CameraManager.MainCamera!.PointOnScreen(place);
    }

    [Fact]
    public void A_building_that_was_selected_during_its_construction_is_highlighted_when_that_is_done()
    {
        _player.PlayUntil(() => Highlighted.Contains("Background"));
        // Selecting the building opens its own buttons in the middle of the story's wait. The
        // highlight on "Complete" must appear all the same when the construction is over.
        _town.ClickBuilding(_town.BuildingNamed("HouseLight"));
        _town.UntilShown<BuildingActionButtonsPopup>();
        _town.PlayUntil(() => Highlighted.Contains("Complete"), seconds: 20);

        _town.ClickBuilding(_town.BuildingNamed("HouseLight"));
        _town.PlayUntil(() => _town.Shown<MultiDialoguePopup>() is not null, seconds: 10);
    }

    [Fact]
    public void A_piece_that_fails_marks_no_stage_and_leaves_the_town_playable()
    {
        _player.PlayUntil(() => _town.Shown<MultiDialoguePopup>() is not null);
        // Set before the name is changed, because the failure that the test provokes would
        // otherwise count against it.
        _town.ExpectsErrors = true;
        // The model keeps its place in the configuration but no longer answers to "CatLucky", so
        // the running piece fails when it looks for that cat.
        StoryState.CatModel("CatLucky").Name = "CatNobody";

        _player.PlayUntil(() => !Tutorial.IsActive);
        _town.Run(seconds: 2);

        Assert.NotEmpty(_town.Errors);
        Assert.Equal([Story + "IntroMovie"], _town.Marks.Keys);
        // A failed piece has to give back what it held: the HUD takes input again and the player
        // controls the camera.
        Assert.Equal((false, CameraState.UserControl), (HudPanel.IsInputBlocked, _town.Game.Cameras.MainCameraState));
        Assert.Empty(Highlighted);
    }

    [Fact]
    public void The_first_hunt_starts_its_tutorial_again_after_it_was_left_and_cant_be_left_during_it()
    {
        _player.PlayUntil(() => ScenarioActor.Context!.IsPresent(Tutorial.HuntHud) && _town.Board.HasArrived);
        // Ends the first hunt early. Back in town, the player must be led into a second one whose
        // tutorial starts from the beginning.
        _town.Board.FinishGame();
        _town.UntilHome();

        _player.PlayUntil(() => _town.Board.IsGameStarted && _town.Board.TileMap.GetTile(6)!.IsReserved);
        _town.Press(Key.Escape);
        // The button exists but has no point that a click could reach. Together with Escape, which
        // must open no dialog, this closes both ways out of the hunt.
        Assert.Null(_town.ClickablePoint(_town.Find("ThHudPopup/LeaveButton")!));
        _town.Run(seconds: 0.5);
        Assert.Null(_town.BoardDialog);
        _player.PlayUntilMarked(Story + "First_Adventure");
    }

    [Fact]
    public void The_bubble_over_the_highlighted_gift_opens_it()
    {
        // The pattern wants the gift as the sole highlight, with its interaction not blocked. The
        // click then goes to the bubble above it, not to the gift.
        _player.PlayUntil(() => OverlayDemon.Instance!.Shown is [{ Target.Name: "CoinsPrize_0", BlockInteraction: false }]);
        _town.Click("BubblePopup_UIBubbleIconAttention");
        _town.PlayUntil(() => !StoryState.HasGift, seconds: 1);
    }

    [Fact]
    public void The_highlighted_portal_and_its_HUD_button_both_open_the_briefing()
    {
        _player.PlayUntil(() => Highlighted.Contains("ThPortal"));
        _town.Run(seconds: 1);
        // The camera has had a second to bring the portal to the middle of the screen. At 1280 by
        // 720 this is the pixel (640, 380).
        var portal = _town.World.Screen.Size / 2 + new Vector2(0, 20);
        var words = TestTown.Say("tutor.text.t_dialog_adventure_needs_heroes");
        List<bool> isTold = [];
        // A player who closes the screen at once hasn't read the story's text there, so it comes again.
        foreach (var (click, seconds) in (ReadOnlySpan<(Action, double)>)
            [(() => _town.Click("ArchThBTN"), 0), (() => _town.ClickPixel(portal), 1), (() => _town.Click("ArchThBTN"), 1)])
        {
            click();
            _town.UntilShown<ThBriefingPopup>();
            _town.PlayUntil(() => Highlighted is ["TeamButton"], seconds: 5);
            _town.Run(seconds);
            isTold.Add(_town.Texts().Contains(words));
            _town.Click("ThBriefingPopup/CloseButton");
            _town.PlayUntil(() => Highlighted.Contains("ThPortal"), seconds: 5);
        }
        // The first visit ends without a pause, so the second tells the text again. That one lasts
        // a second, so the third is silent. The button and the portal have each opened the screen
        // by then.
        Assert.Equal([true, true, false], isTold);
    }

    [Theory, InlineData("cross"), InlineData("Escape")]
    public void Closing_the_first_dialogs_leads_to_the_shop(string way)
    {
        _player.PlayUntil(() => Highlighted is ["AcceptButton"]);
        Close("SuggestUpgradeBuildingPopup");
        // Leaving the shop without buying must highlight its button again, and not only the first
        // time, hence two visits.
        for (var visit = 0; visit < 2; visit++)
        {
            _town.PlayUntil(() => Highlighted is ["ArchShopBTN"], seconds: 5);
            _town.Click("ArchShopBTN");
            _town.PlayUntil(() => Highlighted is ["BtnBuy"], seconds: 5);
            Close("ShopPopup");
        }
        _player.PlayUntilMarked(Story + "Open_Gift");

        // Leaves the screen in the way of the current test case, so that the cross and the Escape
        // key are held to the same result.
        void Close(string screen)
        {
            _town.Run(seconds: 0.5);
            if (way == "Escape") _town.Press(Key.Escape);
            else _town.Click($"{screen}/CloseButton");
        }
    }

    [Fact]
    public void Who_is_told_to_find_a_cat_can_click_on_it()
    {
        _player.PlayUntilMarked(Story + "Restore_TrainingGround");
        _player.PlayUntil(() => Highlighted is ["CatopediaItem_CatLucky"]);
        _town.Run(seconds: 0.5);
        _town.Press(Key.Escape);
        _town.PlayUntil(() => Highlighted.Contains("CatLucky"), seconds: 5);
        _town.Run(seconds: 1);
        // With the list closed there are two ways to the cat, and both have to be offered: the cat
        // itself and the button that opens the list again.
        Assert.Contains("ArchCotopedialBTN", Highlighted);
        // The click is aimed 0.6 above the cat's position, at its body and not at the ground where
        // it stands.
        _town.Click(StoryState.FindCat("CatLucky")!.GetObject()!.Transform.Position + Vector3.UnitY * 0.6f);
        _town.PlayUntil(() => Highlighted is ["FeedButton"], seconds: 5);
    }

    [Fact]
    public void The_portal_isnt_highlighted_while_no_cat_has_energy()
    {
        _player.PlayUntil(() => Highlighted.Contains("ThPortal"));
        // Without energy no cat can hunt, so pointing at the portal would lead nowhere. The
        // highlight has to vanish, the camera be released, and both change back when the energy
        // returns.
        _town.SetEnergy(cat => 0);
        _town.Run(seconds: 2);
        Assert.Empty(Highlighted);
        Assert.Equal(CameraState.UserControl, _town.Game.Cameras.MainCameraState);

        _town.SetEnergy(cat => cat.Energy.Total);
        _town.Run(seconds: 2);
        Assert.Contains("ThPortal", Highlighted);
    }

    [Fact]
    public void A_popup_that_waits_for_the_story_doesnt_open_when_a_reload_ends_it()
    {
        _player.PlayUntil(() => Highlighted is ["CoinsPrize_0"]);
        var loaded = _town.Game.UI.GetPopupAsync<ThEventPopup>(UIManager.Layers.Ui);
        // The popup is loaded beforehand, so that the request below waits for the story alone.
        // Otherwise an unfinished load could make the last check pass.
        _town.Until(() => loaded.IsCompleted);
        var waiting = _town.Game.UI.AddPopup<ThEventPopup>(UIManager.Layers.Ui);
        _town.Run(seconds: 1);
        _town.BeginAnew(Bootstrap.App!.Reload);
        // The reload ends the story for which the popup was waiting, and that must not be taken
        // for a signal to open it.
        Assert.False(waiting.IsCompleted);
    }

    [Fact]
    public void The_lesson_highlights_the_whiskers_message_that_has_replaced_another()
    {
        _player.PlayUntil(() => Highlighted.Contains("Tile8"));
        _town.Run(seconds: 3);
        // Exactly one message may be highlighted after three seconds. Its text id shows that it is
        // the later message and not the one it replaced.
        var message = Assert.Single(OverlayDemon.Instance!.Shown, node => node.Target.Name == "TextItemHold(Clone)");
        Assert.Equal("th.feedback.goalnearby", message.Target.InChildren<LText>()!.TextId);
    }

    [Fact]
    public void The_heart_on_a_recommended_cat_is_explained_once()
    {
        var words = TestTown.Say("tutor.text.t_dialog_recommended_cat");
        _player.PlayUntil(() => _town.Shown<SpeechPopup>() is { IsOpened: true } && _town.Texts().Contains(words));
        _town.Run(seconds: 1);
        _player.PlayUntil(() => !_town.Texts().Contains(words));
        _town.Click("ThSelectTeamPopup/CloseButton");
        _town.PlayUntil(() => _town.Shown<ThSelectTeamPopup>() is null, seconds: 5);
        // The same screen is opened a second time, and two seconds are left for the text to
        // appear. It must stay away, and the story must still reach its next mark.
        _player.PlayUntil(() => _town.Shown<ThSelectTeamPopup>() is { IsOpened: true });
        _town.Run(seconds: 2);
        Assert.DoesNotContain(words, _town.Texts());
        _player.PlayUntilMarked(Story + "Second_Adventure");
    }

    [Fact]
    public void Moon_introduces_herself_before_she_talks_with_others_though_a_restart_comes_between()
    {
        _player.PlayUntil(() => _town.Shown<SpeechPopup>() is not null && StoryState.CatOnCard == "CatMoon");
        // The restart interrupts Moon while her card is open and she is speaking. Her introduction
        // must be completed nevertheless, with the mark of the observatory in place.
        _town.Restart();
        _player.PlayUntilMarked(CatSummoning.StoryLine + "Moon_Intro");
        Assert.Contains(DarknessDispelling.ObservatoryKey, _town.Marks.Keys);
    }

    [Fact]
    public void Nothing_is_gated_while_its_price_is_not_covered()
    {
        _player.PlayUntil(() => Highlighted.Contains("TownHall"));
        var coins = _town.Area.CurrentCoins;
        // With no coins the town hall can't be paid for. The highlight and the hold on the camera
        // must go, and the shop button has to be clickable.
        _town.SetOwned(coins.Item!, 0);
        _town.Run(seconds: 1);
        Assert.Empty(Highlighted);
        Assert.Equal(CameraState.UserControl, _town.Game.Cameras.MainCameraState);
        Assert.NotNull(_town.ClickablePoint(_town.Find("ArchShopBTN")!));

        // 175 coins are enough for the price, so the highlight returns without a restart.
        _town.SetOwned(coins.Item!, 175);
        _town.Run(seconds: 1);
        Assert.Contains("TownHall", Highlighted);
    }
}
