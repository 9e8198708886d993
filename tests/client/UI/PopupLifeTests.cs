/*
 * Drives popups through a UIManager in a test town and checks what outlives an opening, a failing
 * frame or a closing. The class registers itself as the manager's loader, so popups are built in
 * LoadPopupAsync rather than read from a scene. Tests obtain one with Get, open and close it, let
 * the town run, then read counters or visible state. The nested popups count their own
 * subscriptions, which makes a leaked or doubled one show up as a number.
 */
using Game.GameCamera;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Layers = Game.UI.UIManager.Layers;

namespace ClientTests;

public sealed class PopupLifeTests : IPopupLoader, IDisposable
{
    private readonly TestTown _town = new();
    private readonly UIManager _ui;

    public PopupLifeTests() => _ui = _town.Game.RegisterManager(new UIManager(_town.Game, this));

    public void Dispose() => _town.Dispose();

    [Fact]
    public void What_a_popup_and_its_panel_listen_to_ends_with_the_opening()
    {
        var popup = Get<Dialog>();
        popup.Open();
        popup.Open();
        _town.Run(seconds: 0.1);
        // Of the two listeners one comes from OnOpen and one from the panel. Opening twice would
        // give 4 if the second opening did not end the subscriptions of the first.
        Assert.Equal((2, 1), (popup.Listeners, popup.LifelongListeners));
        popup.Close();
        Assert.Equal((0, 1), (popup.Listeners, popup.LifelongListeners));
    }

    [Fact]
    public void A_popup_that_fails_in_every_frame_is_reported_once_and_stops_nothing()
    {
        var reports = 0;
        _town.World.Report = _ => reports++;
        Get<Broken>().Open();
        var queued = _ui.AddPopup<Dialog>(Layers.Ui);
        _town.Run(seconds: 0.2);
        // The request was made after the broken popup opened, so its completion shows that the
        // manager's work goes on although OnFrameUpdate keeps throwing.
        Assert.True(queued.IsCompletedSuccessfully);
        Assert.Equal(1, reports);
    }

    [Fact]
    public void The_town_is_frozen_behind_dialogs_and_the_HUD_keeps_what_all_popups_allow()
    {
        var (lower, upper) = (Get<Dialog>(), Get<OtherDialog>());
        (lower.HudVisibility, upper.HudVisibility) = (HudVisibilityOptions.ShowCounters, HudVisibilityOptions.ShowButtons);
        (bool, HudVisibilityOptions) Seen() => (CameraManager.MainCamera!.Enabled, _ui.HudVisibility);
        lower.Open();
        upper.Open();
        // Each dialog allows a different part of the HUD, so the intersection is None. Closing the
        // upper one leaves just what the lower allows.
        Assert.Equal((false, HudVisibilityOptions.None), Seen());
        upper.Close();
        Assert.Equal((false, HudVisibilityOptions.ShowCounters), Seen());
        lower.Close();
        Assert.Equal((true, HudVisibilityOptions.All), Seen());

        _ui.EnterCinemaMode();
        lower.Open();
        // In cinema mode the same modal dialog must leave the camera running.
        Assert.True(CameraManager.MainCamera!.Enabled);
    }

    [Fact]
    public void A_list_keeps_its_cells_for_the_next_time_and_leaves_its_template_alone()
    {
        var list = _town.World.Create<RectTransform>("List");
        var template = _town.World.Create<RectTransform>("Row", list);
        template.SetActive(false);
        IEnumerable<string> Cells() => list.Transform.Children.Select(cell => cell.Object.Name + (cell.Object.Active ? "+" : "-"));
        list.Transform.SetupItems(3, template);
        list.Transform.SetupItems(2, template);
        // Going from 3 items to 2 switches Row_2 off instead of destroying it, and the template
        // stays first and inactive.
        Assert.Equal(["Row-", "Row_0+", "Row_1+", "Row_2-"], Cells());
    }

    Task<Popup> IPopupLoader.LoadPopupAsync(Type popupType, SceneObject parent)
    {
        var made = _town.World.Create<RectTransform>(popupType.Name, parent);
        made.SetActive(false);
        _town.World.Create<RectTransform>("Panel", made).Add<Panel>();
        var popup = (Popup)Activator.CreateInstance(popupType)!;
        popup.IsModal = popup is Dialog;
        return Task.FromResult(made.Add(popup));
    }

    /// <summary>
    /// Reading Result cannot stall here because the loader returns a finished task.
    /// </summary>
    private T Get<T>() where T : Popup => _ui.GetPopupAsync<T>(Layers.Overlay).Result;

    private class Dialog : Popup
    {
        public int Listeners { get; set; }
        public int LifelongListeners { get; private set; }

        /// <summary>
        /// Subscribed at the start rather than in OnOpen, so closing must leave this count at 1.
        /// </summary>
        protected override void OnStarted() => Listen(() => LifelongListeners++, () => LifelongListeners--);

        protected override void OnOpen(bool isReopening)
        {
            Listen(() => Listeners++, () => Listeners--);
            Object.InChildren<Panel>()!.Refresh();
        }
    }

    private sealed class OtherDialog : Dialog;

    private sealed class Panel : UiPanel<Dialog>
    {
        public override void Refresh() => Listen(() => Popup.Listeners++, () => Popup.Listeners--);
    }

    private sealed class Broken : Popup
    {
        protected override void OnFrameUpdate() => throw new InvalidOperationException("Broken");
    }
}
