using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>Shows over a closed tile which item lies in it. Follows all changes, for example by an ability.</summary>
public sealed class PreviewItem : UiComponent
{
    [SceneField] private ItemView _itemView = null!;

    private Transform? _anchor;
    private ItemAmount? _itemAmount;

    public Tile? Tile { get; private set; }

    public void Setup(Tile tile) => (Tile, _anchor, _itemAmount) = (tile, ThHudPopup.GetAnchorTransform(tile.Object), null);

    protected override void OnLateFrame(float seconds)
    {
        if (Tile is not { IsAlive: true }) return;
        Rect.PlaceOver(_anchor);
        // Read the backpack's entries directly: asking the backpack for the item would allocate in every frame.
        var entries = GameManager.Instance.TreasureHuntingGame.Backpack.ItemInfos;
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].Index != Tile.Index) continue;
            Show(entries[i].Item, entries[i].ActualAmount);
            return;
        }
        Show(_itemAmount?.Item, 0);
    }

    private void Show(Item? item, long amount)
    {
        if (item is null || (_itemAmount?.Item == item && _itemAmount.Amount == amount)) return;
        _itemAmount = new(item, amount);
        _itemView.Setup(new ItemView.Content(_itemAmount, isAnonymous: false));
    }
}
