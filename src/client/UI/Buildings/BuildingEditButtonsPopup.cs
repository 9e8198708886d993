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
    /// <summary>The room that the buttons take between a building and its name.</summary>
    public const float Height = 72;
    /// <summary>How far from the edge of the screen there is room for the buttons and for the name over them.</summary>
    private static readonly Vector2 _margin = new(180, 170);
    /// <summary>What the counters take in addition, at the upper edge.</summary>
    private static readonly Vector2 _counters = new(0, 90);

    [SceneField] private Button _confirmButton = null!;
    [SceneField] private SceneObject _rotateButton = null!;
    [SceneField] private RectTransform _buttons = null!;

    private BuildingObject _buildingObject = null!;
    private Transform _target = null!;
    private DoubleClickGuard _lastConfirm;

    public static async Task TryOpen(BuildingObject buildingObject)
    {
        BuildingEditButtonsPopup popup;
        try { popup = await GameManager.Instance.UI.AddPopup<BuildingEditButtonsPopup>(UIManager.Layers.Ui, force: true); }
        catch (PopupDiscardedException)
        {
            // Another screen has replaced them in the queue. Without the buttons the player could never put the building down.
            if (buildingObject.Area.EditableBuilding == buildingObject) Cancel(buildingObject);
            return;
        }
        popup._buildingObject = buildingObject;
        buildingObject.SetIndicatorVisible(false);
        _ = BuildingNamePopup.TryOpen(buildingObject).HandleErrors();
        popup.Open();
    }

    /// <summary>The nearest place at which all of what hangs over a building can be read, even if the building is out of sight.</summary>
    public static Vector2 KeepOnScreen(CanvasSet canvases, Vector2 place)
    {
        var edge = canvases.Size / 2 - _margin;
        return Vector2.Clamp(place, -edge, edge - _counters);
    }

    public void HandleConfirmButton()
    {
        // After a decoration the next one is offered at once, and its button may come under the second half of a double click.
        if (_lastConfirm.IsRecent(World)) return;
        _lastConfirm.Mark(World);
        CloseAnd(Confirm).HandleErrors();
    }

    /// <summary>The player wants to put the building down where something else stands.</summary>
    public static void AskForRoom() => HudPanel.ShowTooltip("ui.bedit.noroom");

    public void HandleCancelButton() => CloseAnd(Cancel).HandleErrors();

    public void HandleRotateButton()
    {
        if (_buildingObject.IsAlive) _buildingObject.Interaction.RotateBuilding();
    }

    /// <summary>Going back cancels.</summary>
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
        // Somebody else may have ended the placement.
        if (_buildingObject is not { IsAlive: true, Interaction.IsEditable: true }) SimpleClose();
        else _confirmButton.Interactable = _buildingObject.Interaction.IsPositionFree;
    }

    protected override void OnClose()
    {
        _buildingObject.SetIndicatorVisible(true);
        BuildingNamePopup.TryClose();
    }

    // After the building and the camera have moved in this frame.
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
