using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.Managers;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Buildings;

/// <summary>The buttons over a building that is being placed: confirm, rotate and cancel.</summary>
[Popup(nameof(BuildingEditButtonsPopup))]
public sealed class BuildingEditButtonsPopup : Popup
{
    /// <summary>The height of the buttons, which stand between a building and its name.</summary>
    public const float Height = 72;
    /// <summary>The distance to the edge of the screen that the buttons and the name above them need.</summary>
    private static readonly Vector2 _margin = new(180, 170);
    /// <summary>The additional distance to the upper edge, where the counters are.</summary>
    private static readonly Vector2 _counters = new(0, 90);

    [SceneField] private Button _confirmButton = null!;
    [SceneField] private SceneObject _rotateButton = null!;
    [SceneField] private RectTransform _buttons = null!;

    private BuildingObject _buildingObject = null!;
    private Transform _target = null!;

    public static async Task TryOpen(BuildingObject buildingObject)
    {
        BuildingEditButtonsPopup popup;
        try { popup = await GameManager.Instance.UI.AddPopup<BuildingEditButtonsPopup>(UIManager.Layers.Ui, force: true); }
        catch (PopupDiscardedException)
        {
            // Another request has replaced the buttons in the queue. Without them, the player could never end the placement.
            if (buildingObject.Area.EditableBuilding == buildingObject) Cancel(buildingObject);
            return;
        }
        popup._buildingObject = buildingObject;
        buildingObject.SetIndicatorVisible(false);
        _ = BuildingNamePopup.TryOpen(buildingObject).HandleErrors();
        popup.Open();
    }

    /// <summary>The nearest place at which the buttons and the name fit on the screen, even if the building is off the screen.</summary>
    public static Vector2 KeepOnScreen(CanvasSet canvases, Vector2 place)
    {
        var edge = canvases.Size / 2 - _margin;
        return Vector2.Clamp(place, -edge, edge - _counters);
    }

    public void HandleConfirmButton()
    {
        // After one decoration the next is offered at once, and a double click would buy that one, too.
        if (!World.Pointers.Current.IsRepeat) CloseAnd(Confirm).HandleErrors();
    }

    /// <summary>Tells the player that something else stands where the building should go.</summary>
    public static void AskForRoom() => HudPanel.ShowTooltip("ui.bedit.noroom");

    public void HandleCancelButton() => CloseAnd(Cancel).HandleErrors();

    public void HandleRotateButton()
    {
        if (_buildingObject.IsAlive) _buildingObject.Interaction.RotateBuilding();
    }

    /// <summary>The back button cancels the placement.</summary>
    public override void OnBackButton() => HandleCancelButton();

    protected override void OnOpen(bool isReopening)
    {
        _target = _buildingObject.Object.GetInteractableTransform(out _);
        _rotateButton.SetActive(_buildingObject.Item.IsRotatable);
        _confirmButton.Interactable = _buildingObject.Interaction.IsPositionFree;
        UpdatePosition();
    }

    protected override void OnFrameUpdate()
    {
        // The placement may have ended without a click on these buttons.
        if (_buildingObject is not { IsAlive: true, Interaction.IsEditable: true }) SimpleClose();
        else _confirmButton.Interactable = _buildingObject.Interaction.IsPositionFree;
    }

    protected override void OnClose()
    {
        _buildingObject.SetIndicatorVisible(true);
        BuildingNamePopup.TryClose();
    }

    // Updates the position late in the frame, after the building and the camera have moved.
    protected override void OnLateFrame(float seconds) => UpdatePosition();

    private static void Confirm(BuildingObject building)
    {
        building.Interaction.ConfirmBuilding();
        // When the command was refused, the building is still being placed and needs the buttons again.
        if (building.Interaction.IsEditable) TryOpen(building).HandleErrors();
        else building.InvokeBuyConfirmationhandler(true);
    }

    private static void Cancel(BuildingObject building)
    {
        building.Area.StopMoving(building);
        building.InvokeBuyConfirmationhandler(false);
    }

    private void UpdatePosition()
    {
        if (_buildingObject.IsAlive)
            _buttons.AnchoredPosition = KeepOnScreen(World.Canvases, CameraManager.MainCamera!.PointOnCanvas(_target.Position));
    }

    private async Task CloseAnd(Action<BuildingObject> finish)
    {
        var building = _buildingObject;
        await Close();
        if (building.IsAlive) finish(building);
    }
}
