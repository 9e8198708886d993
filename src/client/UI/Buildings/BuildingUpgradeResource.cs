using Game.Assets;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Buildings;

/// <summary>One item of a price, with its amount.</summary>
public sealed class BuildingUpgradeResource : UiPanel<BuildingUpgradePopup>, IContentSetup<ItemAmount>
{
    [SceneField] private Image _icon = null!;
    [SceneField] private Label _count = null!;
    /// <summary>Optional. Shows how much of the item the player has. If set, the amount turns red when the player has too little.</summary>
    [SceneField] private Slider? _owned;

    public void Setup(ItemAmount itemAmount)
    {
        _icon.Show(itemAmount.Item!.Icon.Load());
        _count.Text = itemAmount.Amount.ToPlainText();
        if (_owned is null) return;
        var owned = GameManager.GameArea.Inventory.Items.GetAmount(itemAmount.Item);
        (_owned.Max, _owned.Value) = (itemAmount.Amount, owned);
        _count.Color = World.Canvases.Theme.Color(owned < itemAmount.Amount ? "nose-text" : "ink");
    }
}
