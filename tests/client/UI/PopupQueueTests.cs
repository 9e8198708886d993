/*
 * Checks in which order UIManager opens requested popups, and how they close, reopen and get
 * replaced. The test class is the manager's loader and hands one shared diary to each Note it
 * builds, which writes down its openings and closings. Ask queues a request and opens the popup
 * when its turn comes; Read lets the town run, then returns and clears the diary. An expected
 * string therefore covers just what happened since the previous Read.
 */
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Platform.Execution;
using Layers = Game.UI.UIManager.Layers;

namespace ClientTests;

public sealed class PopupQueueTests : IPopupLoader, IDisposable
{
    private readonly TestTown _town = new();
    private readonly List<string> _diary = [];
    private readonly UIManager _ui;

    public PopupQueueTests() => _ui = _town.Game.RegisterManager(new UIManager(_town.Game, this));

    public void Dispose() => _town.Dispose();

    public class Note : Popup
    {
        public List<string> Diary { get; set; } = null!;
        protected override void OnOpen(bool isReopening) => Diary.Add(isReopening ? $"{GetType().Name} again" : $"{GetType().Name} opens");
        protected override void OnClosed() => Diary.Add($"{GetType().Name} closed");
    }

    [Popup("", PopupPriority.Low, blockedByTutorial: true)] public sealed class Advert : Note;
    /// <summary>
    /// Naming Help here is what lets it open on top of an open Shop; the other requests have to
    /// wait for the Shop to close.
    /// </summary>
    [Popup("", PopupPriority.Common, blockedByTutorial: false, nameof(Help))] public sealed class Shop : Note;
    [Popup("", PopupPriority.High, blockedByTutorial: false)] public sealed class Prize : Note;
    [Popup("")] public sealed class Help : Note;
    [Popup("")] public sealed class Ticket : Note;

    Task<Popup> IPopupLoader.LoadPopupAsync(Type popupType, SceneObject parent)
    {
        var made = _town.World.Create<RectTransform>(popupType.Name, parent);
        made.SetActive(false);
        var note = (Note)Activator.CreateInstance(popupType)!;
        note.Diary = _diary;
        // Help alone is not modal, and Ticket alone is destroyed after closing. The remaining
        // notes are kept and can be opened again.
        note.IsModal = popupType != typeof(Help);
        note.IsDestroyable = popupType == typeof(Ticket);
        if (note.IsDestroyable) made.Add<PopupAnimator>();
        return Task.FromResult<Popup>(made.Add(note));
    }

    /// <summary>
    /// Returns at the first await, so a test can queue several requests in a row. A request that is
    /// dropped ends in cancellation and leaves "no" and the type's name in the diary.
    /// </summary>
    private async void Ask<T>(bool force = false) where T : Popup
    {
        try { (await _ui.AddPopup<T>(Layers.Ui, force)).Open(); }
        catch (OperationCanceledException) { _diary.Add($"no {typeof(T).Name}"); }
    }

    private string Read()
    {
        _town.Run(seconds: 0.1);
        var text = string.Join(", ", _diary);
        _diary.Clear();
        return text;
    }

    private string Close<T>() where T : Popup
    {
        _ui.FindOpenedPopup<T>()!.SimpleClose();
        return Read();
    }

    [Fact]
    public void Popups_wait_for_their_turn_and_only_children_come_on_top()
    {
        Ask<Shop>();
        Assert.Equal("Shop opens", Read());
        Assert.False(_ui.IsAreaAvailable);
        Ask<Advert>();
        Ask<Prize>();
        Ask<Help>();
        // Help was asked for last but is a child of Shop. Prize has to wait in spite of its high
        // priority.
        Assert.Equal("Help opens", Read());
        Assert.Equal("Help closed", Close<Help>());
        // Prize overtakes Advert, which was requested earlier but has low priority.
        Assert.Equal("Shop closed, Prize opens", Close<Shop>());
        Ask<Shop>();
        Ask<Shop>();
        // Of two requests for the same popup one is cancelled. The other stays queued and opens
        // further down, after Help.
        Assert.Equal("no Shop", Read());
        Ask<Help>(force: true);
        // The forced Help goes ahead of the Shop that was already waiting.
        Assert.Equal("Prize closed, Help opens", Close<Prize>());
        Assert.Equal("Help closed, Shop opens", Close<Help>());
        _ui.Queue.IsTutorialActive = () => true;
        Assert.Equal("Shop closed", Close<Shop>());
        // Advert is still queued, but a request held back by the tutorial does not occupy the
        // area. It opens by itself once the tutorial is over.
        Assert.True(_ui.IsAreaAvailable);
        _ui.Queue.IsTutorialActive = () => false;
        Assert.Equal("Advert opens", Read());
    }

    [Fact]
    public void A_forced_request_that_is_overridden_is_logged_once_and_ends_its_caller_quietly()
    {
        _town.ExpectsErrors = true;
        // Both forced requests are made before the town runs, so Prize takes the place of Shop.
        // The callback must not run: "went on" would appear in the diary.
        var first = _ui.AddPopup<Shop>(Layers.Ui, force: true).CallbackOrHandleErrors(_ => _diary.Add("went on"));
        Ask<Prize>(force: true);
        Assert.Equal("Prize opens", Read());
        Assert.True(first.IsCompleted);
        Assert.Equal("Next popup (Shop) is overriden by (Prize)", Assert.Single(_town.Errors).Message);

        // A task cancelled for another reason is logged with the general message, unlike the
        // overridden request, which produced a single error of its own.
        Task.FromCanceled(new(canceled: true)).HandleErrors();
        Assert.Equal("Error occured: Task was cancelled.", _town.Errors.Last().Message);
    }

    [Fact]
    public void Escape_and_a_click_beside_it_lead_back_from_the_topmost_popup()
    {
        var overlay = _ui[Layers.Ui].Overlay.Transform;
        Ask<Shop>();
        Read();
        Ask<Help>();
        Read();
        var (shop, help) = (_ui.FindOpenedPopup<Shop>()!, _ui.FindOpenedPopup<Help>()!);
        // Help is on top but not modal, so the overlay stays directly beneath Shop.
        Assert.Equal(shop.Transform.SiblingIndex, overlay.SiblingIndex + 1);

        _town.Press(Key.Escape);
        Assert.Equal("Help closed", Read());
        _town.Press(Key.Escape);
        Assert.Equal("Shop closed", Read());
        Assert.True(help.IsClosed && shop.IsClosed);
        _town.Run(seconds: 1);
        Assert.False(overlay.Object.Active);

        Ask<Prize>();
        Read();
        _town.Run(seconds: 1);
        _town.Click((RectTransform)overlay);
        Assert.Equal("Prize closed", Read());
    }

    [Fact]
    public void An_open_popup_can_open_again_and_a_closed_one_has_notified_all_listeners()
    {
        _ui.GetPopupAsync<Prize>(Layers.Overlay).ContinueSync(prize => prize.Result.Open());
        // The load finishes at once and ContinueSync runs its callback directly, so the popup is
        // already open here without a frame having passed.
        var popup = _ui.FindOpenedPopup<Prize>()!;
        popup.Open();
        Assert.Equal("Prize opens, Prize again", Read());
        Assert.True(popup.IsOpened);
        var times = 0;
        popup.Closed = () => times++;
        var closed = popup.Close();
        Assert.True(closed.IsCompletedSuccessfully);
        popup.Open();
        popup.SimpleClose();
        // The Closed callback serves one closing. The second round of Open and SimpleClose must
        // not call it again.
        Assert.Equal(1, times);
    }

    [Fact]
    public void A_request_for_a_popup_that_is_being_destroyed_gets_a_new_one()
    {
        var given = new List<Popup>();
        void AskAtOnce() => _ui.GetPopupAsync<Ticket>(Layers.Overlay).ContinueSync(ticket => given.Add(ticket.Result));
        AskAtOnce();
        given[0].Open();
        _town.Run(seconds: 1);
        given[0].SimpleClose();
        AskAtOnce();
        // The first Ticket is still on its way out, so the new request waits instead of receiving
        // a popup that is about to be destroyed.
        Assert.Single(given);
        _town.Run(seconds: 1);
        Assert.Equal((false, true), (given[0].IsAlive, given[1].IsAlive));
    }
}
