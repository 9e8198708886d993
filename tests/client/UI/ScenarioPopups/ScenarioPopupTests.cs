/*
 * Runs single scenario steps such as dialogues, speech bubbles, highlights and input blocks, and
 * checks what the player sees and can click. The constructor sets the static
 * ScenarioActor.Context, so it must run before a step is created. Start invokes a step in a child
 * context of its own and lets the town run for 0.6 seconds; the returned task tells whether the
 * step has ended, and the child can stop it early. Click tests ask either for a control's
 * clickable point or for what a pixel hits.
 */
using System.Numerics;
using Game.App.Scenarios;
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Highlights;
using Game.App.Scenarios.Steps.Ui;
using Game.App.Scenarios.Steps.Ui.Popup;
using Game.App.Scenarios.Story;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Shared.Assets;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.UI.ScenarioPopups.TutorialPosition;

namespace ClientTests;

/// <summary>Tests single steps of scenarios, with their own context, in a town without the story.</summary>
public sealed class ScenarioPopupTests : IDisposable
{
    private const string Text = "tutor.text.t_th_goal", ShopButton = "HudPanel/ArchShopBTN";

    private readonly TestTown _town = new();
    private readonly ScenarioContextRoot _context;

    public ScenarioPopupTests()
    {
        ScenarioActor.Context = _context = new ScenarioContextRoot(_town.Game, _town.World.Clock);
        _context.Setup(_town.Game);
        _town.Run(seconds: 1);
    }

    public void Dispose() => _town.Dispose();

    private (Task Task, IScenarioContext Context) Start(IScenarioStep step)
    {
        // With a child per step, a test can stop one step while others in the same test continue.
        var child = _context.CreateChild();
        var task = step.Invoke(child);
        _town.Run(seconds: 0.6);
        return (task, child);
    }

    private void ClickMiddle() => _town.ClickPixel(_town.World.Screen.Size / 2);

    [Fact]
    public void A_dialogue_changes_sides_with_its_speaker_and_closes_with_its_last_line()
    {
        var (dialogue, _) = Start(Dialogue(Speaker.GiftBox.Says(Text), Speaker.Lucky.Says(Text), Speaker.Lucky.Says(Text)));
        var popup = _town.UntilShown<MultiDialoguePopup>();
        ClickMiddle();
        ClickMiddle();
        // Two clicks in quick succession bring one further line. A count of 3 would mean that the
        // player had missed a line.
        Assert.Equal(2, popup.ActiveMessages.Count);
        Assert.Contains(TestTown.Say("tutor.hint.next"), _town.Texts(nameof(MultiDialoguePopup)));
        _town.Run(seconds: 0.5);
        ClickMiddle();
        _town.Run(seconds: 0.5);
        var sides = popup.ActiveMessages.Select(line => line.Object.InChildren<DialogueMessageView>()!.Object.Name);
        // The side follows the speaker, not the line: the third line stays on the right because
        // Lucky speaks twice.
        Assert.Equal(["Left", "Right", "Right"], sides);
        Assert.Contains(TestTown.Say("tutor.hint.close"), _town.Texts(nameof(MultiDialoguePopup)));

        ClickMiddle();
        _town.Run(seconds: 0.5);
        Assert.True(dialogue.IsCompletedSuccessfully);
    }

    [Fact]
    public void Escape_skips_no_line_of_a_dialogue()
    {
        var (dialogue, _) = Start(Dialogue(Speaker.GiftBox.Says(Text), Speaker.Lucky.Says("tutor.button.yup")));
        _town.Press(Key.Escape);
        _town.Run(seconds: 0.6);
        Assert.False(dialogue.IsCompleted);
        // The first press leads to the second line and must not end the dialogue; only the second
        // press does.
        Assert.Contains(TestTown.Say("tutor.button.yup"), _town.Texts(nameof(MultiDialoguePopup)));
        _town.Press(Key.Escape);
        _town.Run(seconds: 0.6);
        Assert.True(dialogue.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_bubble_ends_by_a_click_its_button_or_its_trigger_and_reads_its_slots_late()
    {
        // The three parts end in different ways: by a click, by the button and by the value "done"
        // appearing in the storage.
        var (speech, _) = Start(Speech(ShopButton).SetPosition(Right | Bottom)
            .AddTextPart(Text)
            .AddText(Text, "tutor.button.yup")
            .AddText(TextParams.Format("tutor_guidance_cat.text.start", "id_cat", "who"), Scenario.Present("done"), false));
        var popup = _town.UntilShown<SpeechPopup>();
        Assert.False(popup.BubbleArea.Overlaps(popup.Target!.AreaOnCanvas()));
        _town.Press(Key.Escape);
        _town.Run(seconds: 0.1);
        Assert.NotNull(_town.Find("SpeechPopup/NextArrow"));
        ClickMiddle();

        // The slot "who" is filled after the step has started. The last part can show it only if
        // its text is put together when that part begins.
        _context.Storage.SetValue("who", "tutor.button.yup");
        // However often Escape is pressed, the part with a button must wait for the button, which
        // is still there to be clicked on the next line.
        for (var press = 0; press < 3; press++) _town.Press(Key.Escape);
        _town.Click("SpeechPopup/CompleteButton");
        _town.Run(seconds: 2);
        Assert.StartsWith(TestTown.Say("tutor.button.yup"), Assert.Single(_town.Texts("SpeechPopup")));
        Assert.Null(_town.Shown<ExitPopup>());

        // Presence is what the trigger checks, so any object will do as the value.
        _context.Storage.SetValue("done", this);
        _town.Run(seconds: 0.1);
        Assert.True(speech.IsCompletedSuccessfully && popup.IsClosed);
    }

    /// <summary>
    /// At a corner both axes get 150 * √2 = 212.1, which makes the diagonal 300. On a side one axis
    /// gets 150. Adaptive gives the same offset as the right side.
    /// </summary>
    [Theory, InlineData(Left | Top, -212.1f, 212.1f), InlineData(Bottom, 0, -150), InlineData(Adaptive, 150, 0)]
    public void The_gap_of_a_bubble_is_twice_as_long_at_a_corner(TutorialPosition position, float x, float y) =>
        Assert.True(Vector2.Distance(new(x, y), position.GetRadiusOffset(150)) < 0.1f);

    [Fact]
    public void An_info_popup_offers_its_button_when_its_text_stands()
    {
        var (info, _) = Start(new ShowTutorialInfoPopup(Text, "tutor.button.yup"));
        _town.UntilShown<TutorialInfoPopup>();
        // The button is missing while the text is still being written. Escape completes the text
        // but does not close the popup.
        Assert.Null(_town.Find("ContinueButton"));
        _town.Press(Key.Escape);
        _town.Run(seconds: 0.1);
        Assert.Null(_town.Find("NextButton"));
        _town.Click("ContinueButton");
        _town.PlayUntil(() => info.IsCompletedSuccessfully, seconds: 1);
    }

    [Fact]
    public void A_highlighted_button_alone_takes_clicks()
    {
        var (_, shown) = Start(TutorialExtensions.HighlightWhenPresent(ShopButton, blockInteraction: true));
        _town.UntilShown<TutorProjectorPopup>();
        // With blockInteraction even the highlighted button takes no click. The highlight below,
        // without it, leaves the button usable.
        Assert.Null(_town.ClickablePoint(_town.Find("ArchShopBTN")!));
        shown.Stop();

        Start(TutorialExtensions.HighlightOnArea(ShopButton));
        // Changing the screen size moves the button, and the opening in the overlay has to follow
        // it.
        _town.World.Screen.Size = new(1024, 768);
        _town.Run(seconds: 0.5);
        Assert.Null(_town.ClickablePoint(_town.Find("ArchCotopedialBTN")!));
        _town.Click("ArchShopBTN");
        _town.UntilShown<ShopPopup>();
        _town.Run(seconds: 0.5);
        _town.Click("ShopPopup/CloseButton");
    }

    [Fact]
    public void A_highlight_in_the_town_gives_every_layer_back_also_to_a_skin_made_meanwhile()
    {
        var portal = _town.BuildingNamed("ThPortal").GetObject()!.Object;
        // Inactive parts are included because the highlight may change their layers too, and they
        // must get them back as well.
        var before = portal.AllInChildren<Transform>(inactive: true).Select(part => part.Object.Layer).ToList();
        var (_, highlight) = Start(TutorialExtensions.PointAt("ThPortal"));
        _town.UntilShown<TutorShapeOfObjectProjectorPopup>();
        _town.Run(seconds: 1);
        var middle = _town.World.Screen.Size / 2;
        Assert.True(Vector2.Distance(middle, CameraManager.MainCamera!.PointOnScreen(portal.Transform.Position)) < 5);
        // 20 pixels from the middle the building itself is hit; 500 pixels to the side the overlay
        // catches the pointer.
        Assert.Same(portal, _town.World.Pointers.HitTest(middle + new Vector2(0, 20)).Object);
        Assert.True(_town.World.Pointers.HitTest(middle + new Vector2(500, 0)).IsUi);

        // This adds a part while the highlight is active. It was not there when the layers were
        // noted, so it must end up on the portal's own layer, as the extra last entry below
        // expects.
        portal.Get<ModelSkinMediator>()!.ActivateSkin("ThPortal", "ThPortal.ConstructionPrefab");
        highlight.Stop();
        _town.Run(seconds: 0.1);
        // The overlay stays for a moment, in case another highlight follows.
        Assert.True(_town.World.Pointers.HitTest(middle + new Vector2(500, 0)).IsUi);
        _town.Run(seconds: 0.4);
        Assert.Equal([.. before, portal.Layer], portal.AllInChildren<Transform>(inactive: true).Select(part => part.Object.Layer));
        Assert.False(_town.World.Pointers.HitTest(middle + new Vector2(500, 0)).IsUi);
        Assert.Equal(CameraState.UserControl, _town.Game.Cameras.MainCameraState);
    }

    [Fact]
    public void A_button_that_is_only_shown_doesnt_lock_a_building_that_wants_a_click()
    {
        Start(TutorialExtensions.HighlightWhenPresent(ShopButton, blockInteraction: true));
        Start(TutorialExtensions.PointAt("ThPortal"));
        _town.Run(seconds: 1);
        var portal = _town.BuildingNamed("ThPortal").GetObject()!.Object;
        // Two highlights are active at once. The blocking one on the button must not close the
        // opening that the other keeps for the building.
        Assert.Same(portal, _town.World.Pointers.HitTest(_town.World.Screen.Size / 2 + new Vector2(0, 20)).Object);
        Assert.Null(_town.ClickablePoint(_town.Find("ArchShopBTN")!));
    }

    [Fact]
    public void A_highlighted_button_is_seen_no_sooner_than_its_screen()
    {
        Start(TutorialExtensions.HighlightWhenPresent("ShopPopup/CloseButton"));
        _town.Click("ArchShopBTN");
        _town.Until(() => _town.Shown<ShopPopup>() is not null);
        _town.Run(seconds: 0.1);
        // Shortly after the shop appears the highlight is still fading in. Full opacity at this
        // point would put it ahead of the screen it belongs to.
        Assert.InRange(_town.HighlightOpacity(), 0.1, 0.9);
        _town.Run(seconds: 1);
        Assert.Equal(1, _town.HighlightOpacity());
    }

    [Fact]
    public void The_end_of_a_highlight_lets_no_click_through_to_bubbles_while_a_building_is_placed()
    {
        var (_, highlight) = Start(TutorialExtensions.HighlightWhenPresent("TownHall"));
        var portal = _town.BuildingNamed("ThPortal").GetObject()!;
        _town.Game.UI.GetPopupAsync<BubblePopup>(
            UIManager.Layers.World, bubble => bubble.Open(portal.Object, new(BubblePopup.Icon.Attention, BubblePopup.Mode.Talk), null));
        var bubble = _town.UntilShown<BubblePopup>();
        // Placing a building blocks the bubbles for its own reasons. Ending the highlight must
        // lift only its own block, so the bubble becomes clickable after StopMoving and not
        // before.
        _town.View.MoveBuilding(_town.BuildingNamed("TownHall").GetObject()!, animateGridAppearing: false);
        highlight.Stop();
        _town.Run(seconds: 0.5);
        Assert.Null(_town.ClickablePoint(bubble.Rect));

        _town.View.StopMoving(null);
        Assert.NotNull(_town.ClickablePoint(bubble.Rect));
    }

    [Theory, InlineData("ThPortal"), InlineData(ShopButton)]
    public void Escape_at_a_highlight_offers_to_quit_and_staying_leads_back_to_the_highlight(string actor)
    {
        Start(TutorialExtensions.HighlightWhenPresent(actor));
        _town.Press(Key.Escape);
        _town.UntilShown<ExitPopup>();
        // The highlight has to step aside while the exit question is open, or its overlay would
        // cover the buttons. It returns once the player stays.
        Assert.Empty(OverlayDemon.Instance!.Shown);
        _town.Click("ExitPopup/StayButton");
        _town.UntilGone<ExitPopup>();
        _town.Run(seconds: 0.5);
        Assert.Single(OverlayDemon.Instance.Shown);
    }

    [Fact]
    public void A_stopped_block_is_lifted_before_the_next_one_begins()
    {
        // The delay wins after 0.1 seconds and stops the block of 10 seconds, and the wait then
        // blocks until about 1.1. Input is thus still blocked at 0.6 and free at 1.2. If the first
        // block were lifted after the wait had begun, it would already be free at 0.6.
        Start(new BlockInput(10).Or(Scenario.Delay(0.1)).ThenWait(1));
        Assert.True(HudPanel.IsInputBlocked);
        _town.Run(seconds: 0.6);
        Assert.False(HudPanel.IsInputBlocked);
    }
}
