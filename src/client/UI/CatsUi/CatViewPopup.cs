using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.Gameboard.Ai;
using Game.Managers;
using Game.Rendering;
using Game.Sound;
using Game.UI.CatsUi.CatViewElements;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Game.UI.CatsUi;

/// <summary>
/// A cat's card: shows the cat in its room, describes it and lets the player feed it. For a new cat, the card starts with the summon.
/// </summary>
[Popup(nameof(CatViewPopup), PopupPriority.Urgent, false,
    nameof(SuggestUpgradeBuildingPopup), nameof(NotEnoughResourcesPopup), nameof(BuyTokenPopup),
    nameof(BuyPremiumPopup), nameof(FindItemPopup))]
public sealed partial class CatViewPopup : Popup
{
    [SceneField] private LeftPanelView _leftPanel = null!;
    [SceneField] private RightPanelView _rightPanel = null!;
    [SceneField] private CatViewBottomPanel _bottomPanel = null!;
    [SceneField] private PanelAnimator _panelAnimator = null!;

    /// <summary>All that a summon hides: the panels, and the buttons in the corners.</summary>
    [SceneField] private SceneObject _controls = null!;
    [SceneField] private UIRendererCatView _catView = null!;
    [SceneField] private RectTransform _room = null!;
    [SceneField] private SceneObject _shadows = null!;
    [SceneField] private Cheer _levelUpText = null!;

    private int _catIndex;
    private bool _isFullScreen;
    private Tween? _cameraMove;

    public enum ViewState { Default, Summon }

    public CatStatus.Content Content { get; private set; } = null!;
    public ViewState View { get; private set; }

    private static SummonSettings Settings => GameManager.UiSettings.SummonSettings;
    private static CatsManager Cats => GameManager.GameArea.Cats;

    /// <param name="handleClose">Runs when the card of a cat in town is closed, unless the player goes on to another screen.</param>
    /// <returns>Completes when the card has opened, or at once if the cat can't be summoned. The task needn't be awaited.</returns>
    public static Task TryToOpen(CatStatus.Content content, Action? handleClose = null)
    {
        var canOpen = content.IsSummoned || content.Model!.CheckReadyForSummon(null, showPopups: true).IsSuccess;
        return canOpen ? Show().HandleErrors() : Task.CompletedTask;

        async Task Show()
        {
            var popup = await GameManager.Instance.UI.AddPopup<CatViewPopup>(UIManager.Layers.Ui, force: true);
            popup.Content = content;
            popup.Closed = content.IsSummoned ? handleClose : null;
            var hasCome = new TaskCompletionSource();
            popup.Opened = _ => hasCome.TrySetResult();
            popup.Open();
            await hasCome.Task;
        }
    }

    public void OnNextCatClick() => ShowCat(_catIndex + 1);
    public void OnPreviousCatClick() => ShowCat(_catIndex - 1);

    public Task OnCatHouseClick() => LeaveFor(cat => cat.House.GetObject().SelectBuilding());

    public Task OnCatFindClick(Selectable button) => button.DisableWhile(() => LeaveFor(cat =>
    {
        if (cat.GetObject() is { } view) view.Area.FindCat(view);
    }));

    public Task OnFindTokenClick(Selectable button) => button.DisableWhile(() => FindItemPopup.TryOpen(Content.Model!.Purchase.Item!));

    public void OnFullScreenClick()
    {
        _isFullScreen = !_isFullScreen;
        _panelAnimator.Slide(isShown: !_isFullScreen);
        MoveCameras(_isFullScreen ? Settings.CameraFullscreenPosition : Settings.CameraDefaultPosition, Settings.FullScreenTime);
    }

    public void HandleCatFeed()
    {
        SetupPanels();
        Play(SoundGeneralHolder.Instance?.LevelUpCat);
        React(CatReactionJumpIndex);
        _levelUpText.Play();
    }

    /// <summary>Closes the card on the way to another screen, without reopening the previous one.</summary>
    public Task CloseForGood()
    {
        Closed = null;
        return Close();
    }

    public override void OnBackButton()
    {
        if (View == ViewState.Summon) return;
        if (_isFullScreen) OnFullScreenClick();
        else base.OnBackButton();
    }

    protected override void OnOpen(bool isReopening)
    {
        _shadows.SetActive(SetQualitySettings.IsShadowEnabled);
        _isFullScreen = false;
        ResetSummon();
        if (Content.Cat is not { } cat)
        {
            StartSummon();
            return;
        }
        MoveCameras(Settings.CameraDefaultPosition, 0);
        SetDefaultView(cat);
    }

    protected override void OnTownChanged()
    {
        if (View == ViewState.Default) SetupPanels();
    }

    protected override void OnClosed()
    {
        base.OnClosed();
        _summonedCat?.GetObject()?.AllowExitFromHome();
        _summonedCat = null;
        _catView.FreeModel();
    }

    private void SetDefaultView(Cat cat)
    {
        View = ViewState.Default;
        _controls.SetActive(true);
        _panelAnimator.Enter();
        ShowCat(Cats.ToList().IndexOf(cat));
    }

    private void ShowCat(int index)
    {
        _catIndex = (index + Cats.Count) % Cats.Count;
        Content = Cats[_catIndex].Data.GetCatStatusInfo();
        SetupPanels();
        ShowModel();
        _catView.Animator?.Trigger("SitStart");
    }

    private void SetupPanels()
    {
        _rightPanel.Setup(Content);
        _leftPanel.Setup(Content);
        _bottomPanel.Setup(Content);
    }

    private void ShowModel()
    {
        if (_catView.Model == Content.Model) return;
        _returnRotation?.Kill();
        _catView.Setup(Content.Model);
        if (_catView.Anchor?.Object is { } figure && figure.Get<InsertAnimationControllerAdapter>() is null)
            figure.Add<InsertAnimationControllerAdapter>();
    }

    /// <summary>
    /// Closes the card, and then goes to the cat or its house. With a new cat, it only closes the card: the cat then leaves its house by
    /// itself, and the camera follows it.
    /// </summary>
    private async Task LeaveFor(Action<Cat> place)
    {
        var (cat, isNew) = (Content.Cat!, _summonedCat is not null);
        await CloseForGood();
        if (!isNew) place(cat);
    }

    private void MoveCameras(Vector3 end, float seconds)
    {
        _cameraMove?.Kill();
        var start = _catView.RenderCamera.Transform.LocalPosition;
        if (seconds == 0) PlaceCameras(end);
        else _cameraMove = World.Tweens.Run(Step, seconds).On(this);

        void Step(float part)
        {
            PlaceCameras(Vector3.Lerp(start, end, part));
            if (_isFullScreen && IsCameraAtCat()) _cameraMove!.Kill();
        }
    }

    private void PlaceCameras(Vector3 position)
    {
        _catView.RenderCamera.Transform.LocalPosition = _catView.BoxCamera.Transform.LocalPosition = position;
        // The room is a flat picture on the screen. Enlarge it as the camera comes closer, so that the cat stays on the rug.
        _room.LocalScale = new(Math.Max(1, Settings.CameraDefaultPosition.Z / position.Z));
    }

    private bool IsCameraAtCat()
    {
        if (_catView.Anchor is not { } cat || cat.Object.Get<BoxCollider>() is not { } body) return false;
        var camera = _catView.RenderCamera;
        var lens = camera.Transform.ToWorld(Vector3.UnitZ * camera.Near * 1.2f);
        return Vector3.LessThanAll(Vector3.Abs(cat.ToLocal(lens) - body.Center), body.Size / 2);
    }
}
