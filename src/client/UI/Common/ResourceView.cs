/*
 * A Content is built from a sprite, an item or an item with its amount, and Setup copies it to the
 * icon and the label, either of which may be absent. Info keeps the content last passed in, for
 * reading from outside.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>An icon with an amount beside it.</summary>
public class ResourceView : UiComponent, IContentSetup<ResourceView.Content>, IIndexSetup
{
    [SceneField] private ItemIcon? _icon;
    [SceneField] private Label? _amount;

    /// <summary>
    /// Taken from the label at the first Setup that has content, before a colour is written to it.
    /// </summary>
    private Color? _usualColor;

    public Content? Info { get; private set; }

    public virtual void Setup(Content? content)
    {
        Info = content;
        // Null clears Info but leaves the widgets as they were.
        if (content is null) return;
        _icon?.Show(content.ResourceSprite, content.CatSprite);
        // The back sprite decides for both layers: without it the whole icon is hidden.
        _icon?.Object.SetActive(content.ResourceSprite is not null);
        if (_amount is null) return;
        // Lists reuse their cells, so the colour of the previous content has to be reset.
        _usualColor ??= _amount.Color;
        _amount.Color = content.Color ?? _usualColor.Value;
        _amount.Text = content.Text;
        _amount.Object.SetActive(content.Text != "");
    }

    public virtual void SetupName(string prefix, int index) { }

    public sealed class Content
    {
        /// <summary>
        /// Content built this way has neither an item nor a cat layer.
        /// </summary>
        public Content(Sprite? sprite, string? text) => (ResourceSprite, Text) = (sprite, text ?? "");

        public Content(Item? item, string? text = null)
        {
            (Item, Text) = (item, text ?? "");
            (ResourceSprite, CatSprite) = ItemIcon.GetSprites(item);
        }

        public Content(ItemAmount itemAmount) : this(itemAmount.Item, itemAmount.Amount.FormatCounterText()) { }

        public Sprite? ResourceSprite { get; }
        public Sprite? CatSprite { get; }
        public string Text { get; }
        public Color? Color { get; private set; }
        public Item? Item { get; }

        public Content SetColor(Color color)
        {
            Color = color;
            return this;
        }
    }
}
