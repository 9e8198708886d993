using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>An item as a cell of a list, with or without its amount.</summary>
public sealed class ItemView : UiComponent, IContentSetup<ItemView.Content>, IIndexSetup
{
    [SceneField] private ItemIcon _icon = null!;
    [SceneField] private Label? _amount;

    public SceneObject ItemRoot => _icon.Object;

    public void Setup(Content content)
    {
        content.GetSprites(out var background, out var foreground);
        _icon.Show(background, foreground);
        _amount?.Object.SetActive(content.IsAmountVisible);
        _amount?.Text = content.Amount;
        Object.Name = content.Name + nameof(ItemView);
    }

    /// <summary>Does nothing: the object is already named after its item, and scripts find it by that name.</summary>
    public void SetupName(string prefix, int index) { }

    public sealed class Content(Item item, string? amount = null)
    {
        private readonly bool _isAnonymous;

        /// <param name="isAnonymous">Hides which cat a token belongs to.</param>
        public Content(ItemAmount itemAmount, bool isAnonymous = false) : this(itemAmount.Item!, itemAmount.Amount.ToPlainText()) =>
            _isAnonymous = isAnonymous && Item.ItemCategory == ItemCategory.Token;

        public Item Item { get; } = item;
        public string Amount { get; } = amount ?? "";
        public bool IsAmountVisible => Amount != "";
        public string Name => _isAnonymous ? nameof(ItemCategory.Token) : Item.Name;

        public void GetSprites(out Sprite? background, out Sprite? foreground) =>
            (background, foreground) = ItemIcon.GetSprites(Item, _isAnonymous);
    }
}
