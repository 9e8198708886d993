using Game.Localization;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Items;
using Shared.Utilities;
using Util;

namespace Game.UI.TreasureHunting;

/// <summary>
/// Lists the board's items and how many of them were gathered. The popup's button ends the game. The back button only closes the popup,
/// unless a subclass lets it end the game, too.
/// </summary>
public abstract class ThFinishBasePopup : Popup
{
    [SceneField] private ItemsScrollView _items = null!;
    [SceneField] private LText _noRoom = null!;

    [SceneField] public Color GatheredColor { get; set; } = Color.Black;
    [SceneField] public Color GeneratedColor { get; set; } = Color.Black;

    /// <summary>Whether the popup lists made-up items, and its buttons only close it.</summary>
    public bool IsDebugMode { get; private set; }

    /// <summary>Whether the popup's text has become wrong, because the team has found more since the popup opened.</summary>
    protected virtual bool IsOutdated => false;

    protected static TreasureHuntingGame Manager => GameManager.Instance.TreasureHuntingGame;

    /// <summary>The items that the player gets from this board.</summary>
    protected virtual IReadOnlyItemArray Loot => Manager.Backpack.GatheredItems;

    public override void DebugOpen()
    {
        IsDebugMode = true;
        Open();
    }

    public async Task HandleFinish()
    {
        if (IsClosing) return;
        await Close();
        if (!IsDebugMode) Manager.FinishGame();
    }

    protected static async Task<T> TryOpen<T>(bool isDebugMode = false) where T : ThFinishBasePopup
    {
        var popup = await GameManager.Instance.UI.AddPopup<T>(UIManager.Layers.Treasure);
        popup.IsDebugMode = isDebugMode;
        popup.Open();
        return popup;
    }

    private static string Colored(long amount, Color color) => $"<color={color.GetAsSpecialString()}>{amount}</color>";

    protected override void OnOpen(bool isReopening) => SetupItems();

    // The team may still be digging, and a skill or a booster may still be opening tiles.
    protected override void OnFrameUpdate()
    {
        if (Manager.Backpack.IsDirty()) SetupItems();
        if (!IsOpened || IsDebugMode || !IsOutdated) return;
        // Ask again when the player has seen the find.
        SimpleClose();
        Manager.LeaveGame(immediately: false);
    }

    /// <summary>The amount of an item for which the town's storages have room, as a coloured text.</summary>
    protected string Arriving(Item item, Color color) =>
        Colored(GameManager.GameArea.Inventory.GetFitting(Loot).GetAmount(item), color);

    /// <param name="generated">An item, with the whole amount that the board contained.</param>
    protected virtual ItemView.Content CreateContent(ItemAmount generated)
    {
        var (gathered, total) = (Manager.Backpack.GatheredItems.GetAmount(generated.Item), Colored(generated.Amount, GeneratedColor));
        return new(generated.Item!, $"<color={GatheredColor.GetAsSpecialString()}>{gathered}/{total}");
    }

    private static IEnumerable<ItemAmount> GeneratedItemsForDebug()
    {
        var config = GameManager.GameArea.Config;
        return config.Items.Where(item => item.ItemCategory is ItemCategory.Token or ItemCategory.Things).Append(config.CoinItem)
            .TakeRandom(new Rand(Luck.Dice.Next()), Luck.Dice.Next(2, 10))
            .Select(item => new ItemAmount(item, Luck.Dice.Next(1, 1000)));
    }

    private void SetupItems()
    {
        var items = IsDebugMode ? GeneratedItemsForDebug() : Manager.Backpack.GeneratedItems;
        _items.Setup<ItemView.Content, ItemView>([.. items.Select(CreateContent)]);
        _noRoom.WarnOfFullStorage(Loot);
    }
}
