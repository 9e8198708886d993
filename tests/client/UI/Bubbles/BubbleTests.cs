/*
 * Opens bubbles, flying texts, dialogues and cat reactions in a running town and checks what a
 * player would see or hit with a click. xUnit builds a new instance for each test case, so each
 * case starts with its own town, which Dispose ends. A test either finds a bubble that the town
 * has opened by itself, or loads a popup with Get and opens it. It then lets simulated time pass
 * with Run, Until or Step before it reads positions, texts or opacity.
 */
using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.ScenarioPopups;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Dialogs;

namespace ClientTests;

public sealed class BubbleTests : IDisposable
{
    private readonly TestTown _town = new();

    /// <summary>
    /// Found by name at each access, so a test that uses it depends on the town having a gift
    /// called CoinsPrize_0.
    /// </summary>
    private SceneObject Gift => _town.World.Find("CoinsPrize_0")!;

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(null, BubblePopup.Mode.Talk, "BubblePopup_UIBubbleIconCat")]
    [InlineData("ThingBell", BubblePopup.Mode.Dream, "BubblePopup_Thing")]
    public void A_bubble_is_named_after_its_picture_and_handles_one_click(string? sprite, BubblePopup.Mode mode, string name)
    {
        var (bubble, clicks) = (Get<BubblePopup>(UIManager.Layers.World), 0);
        // The row without a sprite uses an icon of the enum, the other a sprite of the canvas
        // theme. Both must then be clickable under the name in their row.
        var options = sprite is null
            ? new BubblePopup.Options(BubblePopup.Icon.GuidanceCat, mode)
            : new(_town.World.Canvases.Theme.Sprite(sprite), mode);
        bubble.Open(Gift, options, () => clicks++);
        _town.Run(seconds: 0.5);
        _town.Click(name);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Gifts_that_lie_close_together_are_picked_up_with_quick_clicks()
    {
        var gifts = _town.Area.Area.AreaRewards;
        // Must be read before the list is cleared, because the first gift is gone afterwards.
        var place = gifts[0].Position;
        gifts.Clear();
        for (var gift = 0; gift < 3; gift++) _town.Area.Area.EmitReward(place, [_town.Area.CurrentCoins.Select(1)]);
        _town.Run(seconds: 1);
        // Taken once for all clicks: the gifts share one position, so the next bubble has to be
        // clickable where the last one was.
        var pixel = _town.Find("BubblePopup_UIBubbleIconAttention")!.GetCenterOfRectTransformInScreenSpace();
        // The count is read once at the start, so with three gifts the expected remainders are 2,
        // 1 and 0. Each pick-up has 0.15 seconds to take effect.
        for (var left = gifts.Count - 1; left >= 0; left--)
        {
            _town.ClickPixel(pixel);
            _town.Run(seconds: 0.15);
            Assert.Equal(left, gifts.Count);
        }
    }

    [Fact]
    public void The_wheel_over_a_bubble_zooms_but_not_over_the_hud()
    {
        _town.Run(seconds: 1);
        Turn("HudPanel/ArchShopBTN", zooms: false);
        Turn("BubblePopup_UIBubbleIconAttention", zooms: true);

        // Turns the wheel during a single step and resets it, then gives the camera a second to
        // move. A zoom counts only if the view distance falls by more than 1, so a tiny drift over
        // the HUD doesn't fail the test.
        void Turn(string target, bool zooms)
        {
            var before = _town.Game.Cameras.CameraViewDistance;
            _town.Hand.Pointer = _town.ClickablePoint(_town.Find(target)!)!.Value;
            _town.Hand.Wheel = 1;
            _town.World.Step(1 / 60f);
            _town.Hand.Wheel = 0;
            _town.Run(seconds: 1);
            Assert.Equal(zooms, _town.Game.Cameras.CameraViewDistance < before - 1);
        }
    }

    [Fact]
    public void A_bubble_goes_round_the_corner_of_a_button_without_a_jump()
    {
        _town.Run(seconds: 1);
        var (camera, button) = (CameraManager.MainCamera!, _town.Find("HudPanel/ArchShopBTN")!.Object.AreaOnCanvas());
        var bubble = _town.Find("BubblePopup_UIBubbleIconAttention")!.Object.Get<BubblePopup>()!;
        var (right, up) = (AlongScreen(Vector3.UnitX), AlongScreen(Vector3.UnitY));
        // The bubble's offset from the projected point of its target. Subtracting it below makes
        // the bubble itself follow the path, not the gift.
        var hook = bubble.Rect.AnchoredPosition - camera.PointOnCanvas(bubble.Target!.Position);
        var before = Vector2.Zero;
        for (var frame = 0; frame <= 60; frame++)
        {
            // The path leads from 40 units left of the button's lower left corner to the middle of
            // its top edge. At frame 30 it is halfway, at the height of the button's centre. What
            // remains is the distance that the gift still has to go on the canvas.
            var way = Vector2.Lerp(new(button.Min.X - 40, button.Min.Y), new(button.Center.X, button.Max.Y), frame / 60f)
                - hook - camera.PointOnCanvas(bubble.Target!.Position);
            Gift.Transform.Position += right * way.X + up * way.Y;
            _town.World.Step(1 / 60f);
            // The first frame may carry the bubble any distance to the start of the path, so it
            // gets time to settle instead of a check. From then on 40 units per frame is the
            // limit.
            if (frame > 0) Assert.InRange(Vector2.Distance(before, bubble.Rect.AnchoredPosition), 0, 40);
            else _town.Run(seconds: 0.5);
            before = bubble.Rect.AnchoredPosition;
        }

        // Returns the world vector that moves the target by about one canvas unit along a camera
        // axis. If one world unit spans 50 canvas units, the result has a length of 1/50. It is
        // measured at the starting place only, but the path is compared with the real position in
        // each frame, so errors don't add up.
        Vector3 AlongScreen(Vector3 axis)
        {
            var (place, step) = (bubble.Target!.Position, camera.Transform.ToWorld(axis) - camera.Transform.Position);
            return step / Vector2.Distance(camera.PointOnCanvas(place), camera.PointOnCanvas(place + step));
        }
    }

    [Fact]
    public void A_bubble_is_hidden_while_a_building_is_being_placed()
    {
        _town.Run(seconds: 1);
        // The same object is kept for both checks, since the bubble stays in the scene while its
        // opacity is 0.
        var bubble = _town.Find("BubblePopup_UIBubbleIconAttention")!.Object;
        _town.View.MoveBuilding(_town.View.Buildings[0], animateGridAppearing: false);
        _town.Run(seconds: 0.1);
        Assert.Equal(0, CanvasGroup.OpacityOf(bubble));
        _town.View.StopMoving(null);
        _town.Run(seconds: 0.1);
        Assert.Equal(1, CanvasGroup.OpacityOf(bubble));
    }

    [Fact]
    public void A_bubble_leaves_the_counter_of_the_darkness_readable()
    {
        var darkness = _town.Area.ExpansionManager.Current!.GetDarknessObject()!.Object;
        _town.LookAt(darkness.GetInteractableTransform(out _).Position);
        var bubble = Get<BubblePopup>(UIManager.Layers.World);
        bubble.Open(darkness, new(BubblePopup.Icon.GuidanceCat, BubblePopup.Mode.Talk), onClick: null);
        _town.Run(seconds: 1);
        var counter = _town.Find("TargetCounter")!.Object.InChildren<ThTargetCounter>()!.Object.AreaOnCanvas();
        // An empty area would overlap nothing, and the check below would pass without proving
        // anything.
        Assert.True(counter.Width > 0);
        Assert.False(counter.Overlaps(_town.Find("BubblePopup_UIBubbleIconCat")!.Object.InChildren<Button>()!.Object.AreaOnCanvas()));
    }

    [Fact]
    public void A_flying_text_is_fully_visible_and_closes_by_itself()
    {
        // The second round shows that a text opened after another has closed is fully visible
        // again.
        for (var i = 0; i < 2; i++)
        {
            FlyingTextPopup.OpenPopup(TextParams.Format("ui.word.free"));
            var text = _town.UntilShown<FlyingTextPopup>();
            Assert.Equal(1, text.Object.Get<CanvasGroup>()!.Alpha);
            _town.Run(seconds: 3.1);
            Assert.False(text.IsAlive);
        }
    }

    [Fact]
    public void Going_back_finishes_a_line_of_a_dialogue_and_then_goes_on()
    {
        var (dialog, cats) = (Get<DialogPopup>(UIManager.Layers.Overlay), _town.Area.Config.Cats);
        dialog.Open(new DialogModel((cats[0].DescriptionID, cats[0].Icon), (cats[1].DescriptionID, cats[1].Icon)));
        _town.UntilShown<DialogPopup>();
        // Each line is expected twice: the first Escape leaves the same text in place, the second
        // goes on. The fourth one closes the dialogue.
        foreach (var speaker in (ReadOnlySpan<int>)[0, 0, 1, 1])
        {
            Assert.Equal([_town.Game.Localization.Get(cats[speaker].DescriptionID)], _town.Texts(nameof(DialogPopup)));
            _town.Press(Key.Escape);
        }
        Assert.True(dialog.IsClosing);
    }

    [Fact]
    public void A_reaction_is_called_after_its_cat_and_closes_itself()
    {
        CatReaction.Open(Gift, happy: false).HandleErrors();
        var reaction = _town.UntilShown<CatReaction>();
        Assert.NotNull(_town.Find("CoinsPrize_0_CatReaction_Sad/Sad"));
        Assert.Empty(_town.Texts(reaction.Object.Name));
        _town.Run(seconds: 7.1);
        Assert.False(reaction.IsAlive);
    }

    /// <summary>
    /// Steps the town until the popup has loaded, because loading may need frames to go by. Opening
    /// the popup is left to the caller.
    /// </summary>
    private T Get<T>(UIManager.Layers layer) where T : Popup
    {
        var loading = layer.GetPopup<T>();
        _town.Until(() => loading.IsCompleted);
        return loading.Result;
    }
}
