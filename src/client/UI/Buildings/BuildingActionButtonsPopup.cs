using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.Localization;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.UI.Buildings;

/// <summary>The buttons below the selected building. They close when the selection ends.</summary>
[Popup(nameof(BuildingActionButtonsPopup), PopupPriority.Common, false)]
public sealed class BuildingActionButtonsPopup : Popup
{
    /// <summary>The least distance to the edges of the screen, measured from the middle of the upper edge of the row of buttons.</summary>
    private static readonly Vector2 _margin = new(300, 170);
    /// <summary>How far the names of the buttons reach beyond the row, to the sides and below.</summary>
    private static readonly Vector2 _nameOverhang = new(17, 34);

    [SceneField] private RectTransform _buttons = null!;
    [SceneField] private SceneObject _upgradeButton = null!;
    [SceneField] private LText _upgradeLabel = null!;
    [SceneField] private SceneObject _finishButton = null!;
    [SceneField] private LText _finishCostLabel = null!;
    [SceneField] private SceneObject _actionButton = null!;
    [SceneField] private Image _actionButtonImage = null!;
    [SceneField] private LText _actionButtonLabel = null!;

    private BuildingObject _buildingObject = null!;
    private Building _buildingUnit = null!;
    private Action? _actionForActionButton;
    private TimerSpeedUp _speedUpTimer;
    /// <summary>The price that the finish button shows, or -1 if it hasn't been shown yet.</summary>
    private long _finishCost;
    private Detour _detour;

    private BuildingState BuildingState => _buildingUnit.State;
    private bool IsUpgradeButtonVisible => _buildingUnit is { Item.InitialState.Next: not null, IsBlocked: false };
    private bool IsFinishButtonVisible => BuildingState is { IsUnderConstruction: true, IsConstructionCompleted: false };

    public static async Task<BuildingActionButtonsPopup> TryOpen(BuildingObject buildingObject)
    {
        var popup = await GameManager.Instance.UI.AddPopup<BuildingActionButtonsPopup>(UIManager.Layers.Ui, force: true);
        (popup._buildingObject, popup._buildingUnit) = (buildingObject, buildingObject.Unit!);
        buildingObject.SetIndicatorVisible(false);
        popup.Open();
        return popup;
    }

    public void HandleInfoButtonClick() => Leave(() => BuildingInfoPopup.TryOpen(_buildingUnit, force: true));
    public void HandleUpgradeButtonClick() => Leave(() => BuildingUpgradePopup.TryOpen(_buildingUnit));
    public void HandleActionButtonClick() => _actionForActionButton?.Invoke();

    public void HandleFinishButtonClick()
    {
        _buildingObject.Area.StopSelection();
        if (_speedUpTimer.Process(handleAccept: null, handleGo: null)) _buildingObject.Interaction.ProcessConstructionCompleted();
    }

    /// <summary>The back button does nothing here: the buttons close when the selection ends.</summary>
    public override void OnBackButton() { }

    public override void DebugOpen() => FlyingTextPopup.OpenPopup(TextParams.Format("Not supported in debug mode!"));

    // Opens and closes at twice the usual speed, because the next screen waits until the buttons are gone.
    protected override void OnCreated() => Object.Get<PopupAnimator>()!.Speed = 2;

    protected override void OnOpen(bool isReopening)
    {
        // Set up the buttons again on changes: a second click on the building may finish its construction.
        var state = BuildingState;
        Listen(() => state.StateChanged += Setup, () => state.StateChanged -= Setup);
        Setup();
        UpdatePosition(float.PositiveInfinity);
    }

    protected override void OnFrameUpdate()
    {
        if (IsClosing) return;
        UpdateFinishButton();
        if (_actionForActionButton is not null && _buildingUnit.Specialization is SpecializationExtraction extraction)
            _actionButton.SetActive(extraction.HasWholePiece);
    }

    protected override void OnLateFrame(float seconds) => UpdatePosition(seconds);

    protected override void OnClose()
    {
        _buildingObject.SetIndicatorVisible(true);
        BuildingNamePopup.TryClose();
    }

    private void Setup()
    {
        if (IsClosing) return;
        BuildingNamePopup.TryOpen(_buildingObject).HandleErrors();
        _upgradeButton.SetActive(IsUpgradeButtonVisible);
        _upgradeLabel.ChangeTextId(
            BuildingState.IsRuins ? BuildingUpgradeUpgradeSection.RestoreButtonId : BuildingUpgradeUpgradeSection.UpgradeButtonId);
        (_speedUpTimer, _finishCost) = (new(IsFinishButtonVisible ? BuildingState.Timer : null), -1);
        SetupActionButton();
        OnFrameUpdate();
    }

    private void SetupActionButton()
    {
        var isUnusable = BuildingState.IsRuins || BuildingState.IsUnderInitialConstruction;
        _actionForActionButton = isUnusable ? null : _buildingUnit.Item.ItemCategory switch
        {
            ItemCategory.CatHouse => () => Leave(() => CatHousePopup.TryOpen(_buildingUnit, force: true)),
            ItemCategory.Museum => () => Leave(() => CollectionsPopup.TryOpen(force: true)),
            ItemCategory.Warehouse => () => Leave(() => WarehousePopup.TryOpen(force: true)),
            ItemCategory.Extraction => () => (_buildingObject as ExtractionObject)?.OnExtractionClick(force: true),
            _ => null,
        };
        var settings = GameManager.UiSettings.BuildingActionButtonsSettings.GetActionButtonSettings(_buildingUnit.Item);
        _actionButton.SetActive(_actionForActionButton is not null && settings.IsActive);
        if (_actionForActionButton is null) return;
        _actionButtonImage.Show(settings.Sprite);
        _actionButtonLabel.ChangeTextId(settings.NameTextId);
    }

    private void UpdateFinishButton()
    {
        if (_speedUpTimer.IsCompleted) _speedUpTimer = default;
        _finishButton.SetActive(_speedUpTimer.Timer is not null);
        if (_speedUpTimer.Timer is null || _speedUpTimer.GetCostAmount() == _finishCost) return;
        var (cost, text) = _speedUpTimer.GetCostWithText();
        _finishCost = cost.Amount;
        _finishCostLabel.SetTextParams(text);
    }

    /// <summary>
    /// Places the buttons on the screen below the building, but not over the HUD. Hides the buttons while the building is off the screen.
    /// </summary>
    private void UpdatePosition(float seconds)
    {
        if (!_buildingObject.IsAlive || CameraManager.MainCamera is not { } camera) return;
        _buttons.Object.SetActive(_buildingObject.IsInPicture);
        var (x, z) = _buildingObject.GetGridSize(_buildingObject.UnitRotation);
        var (middle, half) = (_buildingObject.Transform.Position, new Vector3(x, 0, z) * (GridExtensions.CellSize / 2));
        var nearCorner = middle + half * Vector3.CopySign(Vector3.One, -camera.Transform.Forward);
        var place = camera.PointOnCanvas(middle) with { Y = camera.PointOnCanvas(Vector3.Lerp(middle, nearCorner, 0.8f)).Y };
        var edge = World.Canvases.Size / 2 - _margin;
        place = Vector2.Clamp(place, -edge, edge);
        var row = new Rect(_buttons.Rect.Min - _nameOverhang, _buttons.Rect.Max + _nameOverhang with { Y = 0 });
        _buttons.AnchoredPosition = _detour.Follow(place, HudObstacle.KeepClear(World, place, row), seconds);
    }

    /// <summary>Ends the selection first, because the next screen opens only when these buttons are gone.</summary>
    private void Leave(Func<Task> openScreen)
    {
        _buildingObject.Area.StopSelection();
        openScreen().HandleErrors();
    }
}
