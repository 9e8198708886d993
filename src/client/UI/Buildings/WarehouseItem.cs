/*
 * Shows one kind of thing with its count, and lets the player throw it out. The popup fills the
 * slot through Setup and turns the delete mode on or off through SetMarked. A click drops one
 * thing from the inventory and then calls the popup, which has its filled slots read their amounts
 * again through UpdateAmount.
 */
using System.Numerics;
using Game.Assets;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Buildings;

/// <summary>One slot of the warehouse. While the slot is marked it wobbles, and a click deletes one of its things.</summary>
public sealed class WarehouseItem : UiPanel<WarehousePopup>
{
    private const float RotationTime = 1.5f, RotationPower = 5, ClickTime = 0.5f, ClickPower = 0.25f;

    /// <summary>Everything that is hidden while the slot is empty.</summary>
    [SceneField] private RectTransform _card = null!;
    [SceneField] private SceneObject _removeMark = null!;
    [SceneField] private Image _itemImage = null!;
    [SceneField] private Label _textCount = null!;
    [SceneField] private UiSelectable _button = null!;

    private Tween? _rotateTween, _clickTween;

    public ItemAmount ItemAmount { get; private set; } = ItemAmount.None;
    public bool IsEmpty => ItemAmount.Amount <= 0;

    public void Setup(ItemAmount amount)
    {
        SetMarked(false);
        Show(amount);
    }

    public void UpdateAmount()
    {
        Show(GameManager.GameArea.Inventory.GetItemAmount(ItemAmount.Item!));
        // Setup also takes the mark and the wobble away, which Show alone would leave. The popup
        // then forgets the slot, so this method isn't called again for a slot without an item.
        if (IsEmpty) Setup(ItemAmount.None);
    }

    public void SetMarked(bool isMarked)
    {
        _removeMark.SetActive(isMarked);
        _button.Interactable = isMarked;
        _rotateTween?.Kill();
        // A killed wobble can leave the card tilted, so it is set straight before the next one
        // starts.
        _card.LocalRotation = Quaternion.Identity;
        if (isMarked) _rotateTween = _card.ShakeRotation(new(0, 0, RotationPower), RotationTime).Repeat();
    }

    public void OnRemoveClick()
    {
        if (!_removeMark.ActiveSelf) return;
        _clickTween?.Kill();
        // A punch that was cut short may leave the card at an odd size, and quick clicks would add
        // up.
        _card.LocalScale = Vector3.One;
        _clickTween = _card.PunchScale(new(-ClickPower), ClickTime);
        GameManager.Instance.StateProcessor.Update(new ItemInventory.DropItem(ItemAmount.Item!));
        Popup.UpdateItems();
    }

    protected override void OnDisabled() => _rotateTween?.Kill();

    private void Show(ItemAmount amount)
    {
        // Must come first, because IsEmpty reads it.
        ItemAmount = amount;
        _card.Object.SetActive(!IsEmpty);
        if (IsEmpty) return;
        _itemImage.Show(amount.Item!.Icon.Load());
        _textCount.Text = amount.Amount.ToPlainText();
    }
}
