/*
 * Shows the warehouse as a grid with one slot for each unit of capacity, and fills the slots one
 * after another in a routine. OnOpen empties the grid and starts Fill, which adds each slot to
 * _items once it shows a thing. The delete mode and the updates work on that list only, so empty
 * slots are never marked. When a slot drops a thing it calls UpdateItems, which reads the amounts
 * again and then the used room.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.UI.Buildings;

/// <summary>The things that the player keeps, in as many slots as the warehouse has room. They can be thrown out one by one.</summary>
[Popup(nameof(WarehousePopup), PopupPriority.Common, false)]
public sealed class WarehousePopup : Popup
{
    /// <summary>Seconds between two things that appear when the popup opens.</summary>
    [SceneField] private float _timeBetweenItems = 0.035f;
    [SceneField] private SceneObject _slotTemplate = null!;
    [SceneField] private ScrollRect _scroll = null!;
    [SceneField] private Slider _capacity = null!;
    [SceneField] private LText _capacityText = null!;
    [SceneField] private SceneObject _upgradeGo = null!;
    [SceneField] private LText _deleteLabel = null!;

    /// <summary>The slots that show a thing.</summary>
    private readonly List<WarehouseItem> _items = [];
    private Routine? _filling;
    private bool _isDeleting;

    private static Building Warehouse => GameManager.GameArea.Buildings.Warehouse!;
    private static int Capacity => (int)Warehouse.State.Metrics.ResourceCapacity;

    private static IEnumerable<ItemAmount> Things =>
        GameManager.GameArea.Inventory.Items.Where(held => held is { Item.ItemCategory: ItemCategory.Things, Amount: > 0 });

    public static async Task<WarehousePopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<WarehousePopup>(UIManager.Layers.Ui, force);
        // Closing leads back to the selected building, except on the way to the upgrade, which
        // clears this callback.
        popup.Closed = () => Warehouse.GetObject().SelectBuilding();
        popup.Open();
        return popup;
    }

    public void OnDeleteClick()
    {
        // The second half of a double click would end the mode that the first has begun.
        if (!World.Pointers.Current.IsSecondTap) SetDeleting(!_isDeleting);
    }

    public void OnUpgradeClick() => Upgrade().HandleErrors();

    /// <summary>Updates all slots after a thing was deleted. An emptied slot stays where it is.</summary>
    public void UpdateItems()
    {
        foreach (var slot in _items) slot.UpdateAmount();
        // Only after all slots are updated, since that is what makes a slot empty. From here on it
        // is neither marked nor updated.
        _items.RemoveAll(slot => slot.IsEmpty);
        UpdateCapacity();
    }

    public override void DebugOpen() => Open();

    /// <summary>
    /// Ends the delete mode first and returns true. Returns false if the mode was off and there was
    /// nothing to end.
    /// </summary>
    internal override bool PutAway()
    {
        if (!_isDeleting) return false;
        SetDeleting(false);
        return true;
    }

    protected override void OnOpen(bool isReopening)
    {
        // A routine left from an earlier opening would go on adding slots to the list that is
        // cleared next.
        _filling?.Stop();
        _items.Clear();
        SetDeleting(false);
        _upgradeGo.SetActive(!Warehouse.IsMaxLevelReached);
        var slots = new List<WarehouseItem>();
        _scroll.Content.SetupItems(Capacity, _slotTemplate, (cell, _) => slots.Add(cell.Get<WarehouseItem>()!));
        // All slots start empty, since a cell could still show a thing until Fill reaches it, and
        // the slots past the last thing are never reached.
        foreach (var slot in slots) slot.Setup(ItemAmount.None);
        _scroll.NormalizedPosition = Vector2.One;
        UpdateCapacity();
        _filling = Run(Fill(slots));
    }

    private IEnumerator<Wait> Fill(List<WarehouseItem> slots)
    {
        // Zip ends with the shorter side: 20 slots and 3 kinds of things fill 3 slots. ToList
        // fixes the pairs now, because the player can delete things while the routine waits, and
        // that would change the inventory in the middle of the loop.
        foreach (var (slot, thing) in slots.Zip(Things).ToList())
        {
            slot.Setup(thing);
            // The delete mode may have begun during the filling, and Setup has just removed the
            // mark.
            slot.SetMarked(_isDeleting);
            _items.Add(slot);
            yield return Wait.Seconds(_timeBetweenItems);
        }
    }

    private void SetDeleting(bool isDeleting)
    {
        _isDeleting = isDeleting;
        _deleteLabel.ChangeTextId(isDeleting ? "ui.warehouse.b.done" : "ui.warehouse.b.delete");
        foreach (var slot in _items) slot.SetMarked(isDeleting);
    }

    private void UpdateCapacity()
    {
        (_capacity.Max, _capacity.Value) = (Capacity, Things.Sum(thing => thing.Amount));
        _capacityText.SetTextReplacement("0", (long)_capacity.Value, needRefresh: false);
        _capacityText.SetTextReplacement("1", Capacity);
    }

    private async Task Upgrade()
    {
        // Otherwise closing would select the warehouse just as its upgrade popup is about to open.
        Closed = null;
        await Close();
        await BuildingUpgradePopup.TryOpen(Warehouse);
    }
}
