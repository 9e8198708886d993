using Game.GameCamera;
using Game.Managers;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI;

/// <summary>Loads popups, opens the queued ones in their order, and handles going back.</summary>
public sealed class UIManager : IManager
{
    /// <summary>The layers of popups, from the back to the front.</summary>
    public enum Layers { World, Ui, Treasure, Hud, Overlay, Tutorial, Count }

    private readonly GameManager _gameManager;
    private readonly World _world;
    private readonly IPopupLoader _popupLoader;
    private readonly Dictionary<Type, Task<Popup>> _loadingPopups = [];
    private readonly UILayer[] _layers = new UILayer[(int)Layers.Count];
    private SceneObject? _pressedObject;
    private Task _queuePaused = Task.CompletedTask;

    public UIManager(GameManager gameManager, IPopupLoader? popupLoader = null)
    {
        (_gameManager, _world) = (gameManager, gameManager.World);
        _popupLoader = popupLoader ?? new PopupLoader(_world);
        Queue.Began += () => SetAreaAvailable(false);
        Queue.Ended += () => SetAreaAvailable(true);
    }

    /// <summary>Raised when the player can use the town again, because the last popup that kept them from it has closed.</summary>
    public event Action? AreaAvailable;
    public event Action? AreaNotAvailable;
    public bool IsAreaAvailable { get; private set; } = true;

    /// <summary>Null before <see cref="InitializeHudPanel"/> has loaded the HUD, and after the game has ended.</summary>
    public static HudPanel? HudPanel { get; private set; }

    public PopupsPromisesList Queue { get; } = new();

    /// <summary>While this is true, no popup of the queue opens.</summary>
    public bool IsPopupQueuePaused { get; set; }
    public bool IsPopupQueuePausedUntil => !_queuePaused.IsCompleted;

    /// <summary>The parts of the HUD that all open popups allow.</summary>
    public HudVisibilityOptions HudVisibility { get; private set; } = HudVisibilityOptions.All;

    public BackgroundOverlay BackgroundOverlay { get; private set; } = null!;

    public UILayer this[Layers layer] => _layers[(int)layer];

    void IManager.Initialize()
    {
        for (var i = 0; i < _layers.Length; i++)
        {
            var canvas = GameManager.UiSettings.Layer.Object.Copy();
            canvas.Name = $"Canvas_{(Layers)i}";
            canvas.Get<Canvas>()!.Order = i * 5;
            _world.Scenes.Keep(canvas);
            _layers[i] = canvas.Get<UILayer>()!;
        }
        GetCanvas(Layers.World).LeavesWheel = true;
        BackgroundOverlay = CreateBackgroundOverlay();
        foreach (var layer in _layers) layer.Overlay.Background = BackgroundOverlay;
    }

    void IManager.FrameUpdate()
    {
        foreach (var layer in _layers) layer.FrameUpdate(_world.Clock.Delta);
        FollowPlayerBack();
        TryOpenQueuedPopup();
    }

    void IManager.Pause(bool hasPause) { }

    void IManager.Shutdown()
    {
        HudPanel = null;
        _loadingPopups.Clear();
        // Destroy the layers right now: until the end of the frame, their popups would still use the game, which no longer exists.
        foreach (var layer in _layers) layer.Object.DestroyNow();
    }

    public async Task InitializeHudPanel()
    {
        HudPanel = await GetPopupAsync<HudPanel>(Layers.Hud);
        HudPanel.Open();
    }

    /// <summary>Gets the popup without the queue: for bubbles, the HUD and the tutorial.</summary>
    public async Task<T> GetPopupAsync<T>(Layers layer) where T : Popup => (T)await GetPopupAsync(layer, typeof(T));

    /// <param name="onDone">Called with the popup as soon as it is loaded.</param>
    /// <param name="onClose">Called when the popup closes the next time.</param>
    public async Task<T> GetPopupAsync<T>(Layers layer, Action<T>? onDone, Action? onClose = null) where T : Popup
    {
        var popup = await GetPopupAsync<T>(layer);
        popup.Closed += onClose;
        onDone.TryInvoke(popup);
        return popup;
    }

    public async Task<Popup> GetPopupAsync(Layers layer, Type popupType)
    {
        var root = this[layer].PopupsRoot.Object;
        if (!_loadingPopups.TryGetValue(popupType, out var loading)) _loadingPopups[popupType] = loading = Load(layer, popupType, root);
        var popup = await loading;
        if (popup.AllowMultiple)
        {
            var copy = popup.Object.Copy(root).Get<Popup>()!;
            copy.Object.Name = popup.Object.Name + "_Instance";
            return Prepare(copy, layer);
        }
        if (popup.IsClosing)
        {
            await popup.WaitUntilClosed();
            if (popup.IsDestroyable) return await GetPopupAsync(layer, popupType);      // The closed instance is destroyed.
        }
        if (popup.Layer != layer) this[popup.Layer].Unregister(popup);
        return popup;
    }

    /// <summary>
    /// Queues the popup, and returns it when its turn has come. The caller has to open the popup: the queue goes on when it has closed.
    /// </summary>
    /// <param name="force">Whether the popup comes before all others in the queue.</param>
    public async Task<T> AddPopup<T>(Layers layer, bool force = false) where T : Popup =>
        (T)await (force ? Queue.Force(typeof(T), layer) : Queue.Add(typeof(T), layer));

    public void PauseQueueUntil(Task? task) => _queuePaused = task ?? _queuePaused;

    public T? FindOpenedPopup<T>() where T : Popup
    {
        // Called in every frame by the story, so this is a loop, and not a query that allocates.
        foreach (var layer in _layers)
            for (var i = 0; i < layer.OpenPopups.Count; i++)
                if (layer.OpenPopups[i] is T popup) return popup;
        return null;
    }

    public Popup? FindOpenedPopup(string popupName) =>
        _layers.SelectMany(layer => layer.OpenPopups).FirstOrDefault(popup => popup.Object.Name == popupName);
    public Popup? GetTopOpenedPopup(Layers layer)
    {
        var open = this[layer].OpenPopups;
        for (var i = open.Count - 1; i >= 0; i--) if (open[i] != HudPanel) return open[i];
        return null;
    }

    /// <summary>The foremost full-screen or modal popup, not counting the HUD, overlays and the tutorial. Null if there is none.</summary>
    public Popup? FindCover()
    {
        // Called in every frame by the story, so this is a loop, and not a query that allocates.
        for (var layer = Layers.Treasure; layer >= Layers.Ui; layer--)
            for (var i = this[layer].OpenPopups.Count - 1; i >= 0; i--)
                if (HoldsTown(this[layer].OpenPopups[i])) return this[layer].OpenPopups[i];
        return null;
    }

    public bool IsFullscreenPopupOpen(Layers layer) => this[layer].OpenPopups.Any(popup => popup.IsFullscreen);

    /// <summary>Whether any popup is open, apart from the HUD and the bubbles in the town.</summary>
    public bool AnyPopupOpen()
    {
        for (var layer = Layers.Ui; layer < Layers.Count; layer++) if (GetTopOpenedPopup(layer) is not null) return true;
        return false;
    }

    public void CloseAllPopups(Layers layer)
    {
        foreach (var popup in this[layer].OpenPopups.ToArray()) popup.SimpleClose();
    }

    /// <summary>Blocks all clicks on the popups of a layer, or allows them again. Used by the story's highlights.</summary>
    public void BlockRaycast(Layers layer, bool block) => GetCanvas(layer).TakesHits = !block;

    public Canvas GetCanvas(Layers layer) => this[layer].Canvas;
    public RectTransform GetPopupsRoot(Layers layer) => this[layer].PopupsRoot;
    public ModalOverlay GetModalOverlay(Layers layer) => this[layer].Overlay;
    public UILayer? GetLayer(int index) => _layers.ElementAtOrDefault(index);

    /// <summary>Hides the bubbles and marks in the town during a board or a mini-game.</summary>
    public void EnterCinemaMode()
    {
        // The still picture of the town is on the canvas that is hidden here, so the town's camera has to draw again.
        BackgroundOverlay.SetActive(false);
        GetCanvas(Layers.World).Enabled = false;
    }

    public void ExitCinemaMode() => GetCanvas(Layers.World).Enabled = true;

    public static bool IsPointerOverUI() => GameManager.Instance.World.Pointers.IsOverUi;
    public static bool IsUiObject(SceneObject? candidate) => candidate is { IsAlive: true, Transform: RectTransform };
    public static bool IsUiObjectBelongsTo<T>(SceneObject? candidate) where T : class =>
        IsUiObject(candidate) && candidate!.InParents<T>() is not null;

    private BackgroundOverlay CreateBackgroundOverlay()
    {
        var picture = _world.Create<RectTransform>(nameof(BackgroundOverlay), this[Layers.World].Object);
        picture.SetActive(false);
        picture.Add(new Image { KeepsAspect = false, TakesHits = false }).Rect.Stretch();
        return picture.Add<BackgroundOverlay>();
    }

    private async Task<Popup> Load(Layers layer, Type popupType, SceneObject root)
    {
        try
        {
            var popup = await _popupLoader.LoadPopupAsync(popupType, root);
            return popup.AllowMultiple ? popup : Prepare(popup, layer);
        }
        catch
        {
            _loadingPopups.Remove(popupType);       // So the next request loads the popup again.
            throw;
        }
    }

    private Popup Prepare(Popup popup, Layers layer)
    {
        popup.Layer = layer;
        popup.BeforeOpen = HandleOpen;
        popup.AfterClosed = HandleClosed;
        return popup;
    }

    private void HandleOpen(Popup popup)
    {
        if (HoldsTown(popup)) _gameManager.Cameras?.SetCameraState(CameraState.Disabled);
        this[popup.Layer].Register(popup);
        UpdateHudVisibility();
        if (HoldsTown(popup)) SetAreaAvailable(false);
    }

    private void HandleClosed(Popup popup)
    {
        Queue.Destroy(popup);
        this[popup.Layer].Unregister(popup);
        UpdateHudVisibility();
        if (!_layers.Any(layer => layer.OpenPopups.Any(HoldsTown)))
        {
            if (_gameManager.Cameras?.MainCameraState == CameraState.Disabled) _gameManager.Cameras.SetCameraState(CameraState.UserControl);
            // While the queue shows a popup, the town stays unavailable, even if the popup doesn't cover it, like a building's buttons.
            if (Queue.CurrentPromise is null) SetAreaAvailable(true);
        }
        if (popup.IsDestroyable) _loadingPopups.Remove(popup.GetType());
        if (popup.IsDestroyable || popup.AllowMultiple) popup.Object.Destroy();
    }

    private void UpdateHudVisibility()
    {
        HudVisibility = _layers.SelectMany(layer => layer.OpenPopups)
            .Where(popup => !popup.IgnoreHudVisibility)
            .Aggregate(HudVisibilityOptions.All, (visible, popup) => visible & popup.HudVisibility);
        HudPanel?.SetCountersVisibility(HudVisibility.HasFlag(HudVisibilityOptions.ShowCounters));
        HudPanel?.SetButtonsVisibility(HudVisibility.HasFlag(HudVisibilityOptions.ShowButtons));
    }

    private static bool HoldsTown(Popup popup) => popup.IsFullscreen || popup.IsModal;

    private void SetAreaAvailable(bool isAvailable)
    {
        IsAreaAvailable = isAvailable;
        (isAvailable ? AreaAvailable : AreaNotAvailable).TryInvoke();
    }

    private void TryOpenQueuedPopup()
    {
        // Wait while a dialogue is open, because the popup would open behind it.
        if (GetTopOpenedPopup(Layers.Tutorial) is { IsModal: true }) return;
        if (!IsPopupQueuePaused && !IsPopupQueuePausedUntil && Queue.Next() is { } promise) Fulfil(promise).HandleErrors();
    }

    private async Task Fulfil(PopupPromise promise)
    {
        try { promise.Resolve(await GetPopupAsync(promise.Layer, promise.PopupType)); }
        catch (Exception e) { Queue.GiveUp(promise, e); }
    }

    /// <summary>
    /// Handles the player's ways to go back: Escape goes back on all layers, and a click on a popup only on the layers above that popup.
    /// </summary>
    private void FollowPlayerBack()
    {
        if (MessageBox.IsShown(_world)) return;
        var top = _world.Pointers.Top.Object;
        // Ignore the second half of a double click if the first half has brought what is under the pointer now.
        if (_world.Input.WasPressed(MouseButton.Left)) _pressedObject = _world.Pointers.Current.IsEligibleForClick ? top : null;
        if (_world.Input.WasReleased(Key.Escape)) GoBack(Layers.World);
        else if (_world.Input.WasReleased(MouseButton.Left) && _world.Pointers.IsOverUi && top == _pressedObject) GoBack(LayerOf(top) + 1);
    }

    private static Layers LayerOf(SceneObject? pressed) =>
        pressed?.Get<IUIInputBlocker>()?.BlockedLayer ?? pressed?.InParents<Popup>()?.Layer ?? Layers.Count;

    private void GoBack(Layers lowest)
    {
        for (var layer = Layers.Tutorial; layer >= lowest; layer--)
            if (this[layer].GoBack()) return;
    }
}

/// <summary>For objects outside all popups: a click on the object goes back only on the layers above <see cref="BlockedLayer"/>.</summary>
public interface IUIInputBlocker
{
    UIManager.Layers BlockedLayer { get; }
}

public static class LayersExtension
{
    /// <summary>Gets a popup for this layer without the queue.</summary>
    public static Task<T> GetPopup<T>(this UIManager.Layers layer) where T : Popup => GameManager.Instance.UI.GetPopupAsync<T>(layer);

    /// <summary>Sets whether the popups of this layer take clicks. <see cref="UIManager.BlockRaycast"/> can block them, too.</summary>
    public static void EnableRaycast(this UIManager.Layers layer, bool enable = true) =>
        GameManager.Instance.UI.GetPopupsRoot(layer).Object.Get<CanvasGroup>()!.TakesHits = enable;
    public static void DisableRaycast(this UIManager.Layers layer) => layer.EnableRaycast(false);
}
