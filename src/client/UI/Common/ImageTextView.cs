/*
 * Content works out the sprites, the text and whether that text is a number when it is built, and
 * Refresh copies them to the widgets. Colour is the exception: it is looked up in the player's
 * inventory at each read, so calling Refresh again after the stock changes is enough to update it.
 */
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>An item with its exact amount. The colour of the amount can show whether the player has enough.</summary>
public sealed class ImageTextView : UiComponent, IContentSetup<ImageTextView.Content>, IIndexSetup
{
    [SceneField] private ItemIcon _icon = null!;
    [SceneField] private Label _amount = null!;

    private Content? _content;

    public LText? LocLabel => _amount.Object.Get<LText>();

    public void Setup(Content content)
    {
        _content = content;
        Refresh();
    }

    public void SetupName(string prefix, int index) { }

    public void Refresh()
    {
        if (_content is null) return;
        _icon.Show(_content.Sprite, _content.CatSprite);
        if (_content.UseColor) _amount.Color = _content.Color;
        // Items of the special category have an empty text, so their amount is hidden.
        _amount.Object.SetActive(_content.Text != "");
        // The localized text sits on the same object as the label, so it is enabled only when the
        // content isn't a number.
        LocLabel?.Enabled = !_content.IsNumber;
        if (!_content.IsNumber && LocLabel is { } text) text.ChangeTextId(_content.Text);
        else _amount.Text = _content.Text;
    }

    public sealed class Content
    {
        private readonly ItemAmount _itemAmount;
        private Color _enough, _notEnough;

        public Content(ItemAmount itemAmount)
        {
            _itemAmount = itemAmount;
            // A missing item has no category and therefore counts as a number.
            IsNumber = itemAmount.Item?.ItemCategory != ItemCategory.Special;
            Text = IsNumber ? itemAmount.Amount.ToPlainText() : "";
            (Sprite, CatSprite) = ItemIcon.GetSprites(itemAmount.Item);
        }

        public Sprite? Sprite { get; }
        public Sprite? CatSprite { get; }
        public string Text { get; }
        public bool IsNumber { get; }
        public bool UseColor { get; private set; }
        public Color Color => GameManager.GameArea.Inventory.ContainsItemAmount(_itemAmount) ? _enough : _notEnough;

        public Content SetColors(Color enough, Color notEnough)
        {
            (_enough, _notEnough, UseColor) = (enough, notEnough, true);
            return this;
        }
    }
}
