/*
 * Turns a Content, which callers build with chained setters, into a caption and a row of resource
 * entries. Setup writes the caption, merges the image or amount with the items, refreshes the
 * button's look and only then fits the width, because the measured width depends on what the row
 * holds by that time.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>Shows on a button what a click costs or gives: a caption and the items, each with its amount.</summary>
public sealed class ButtonWithItemsView : UiComponent, IContentSetup<ButtonWithItemsView.Content>
{
    [SceneField] private float _minWidth;
    [SceneField] private float _maxWidth = float.PositiveInfinity;
    [SceneField] private string _defaultLabelId = "";

    /// <summary>The colour of an amount that the player can't pay. Null if the items aren't a price.</summary>
    [SceneField] private Color? _tooDearColor;

    [SceneField] private Label _caption = null!;
    [SceneField] private RectTransform _items = null!;
    [SceneField] private ResourceView _itemTemplate = null!;

    public Button Button => Object.Get<Button>()!;

    public void Setup(Content content)
    {
        // The content's own label wins over the default from the scene. If the result is blank,
        // the next line hides the caption.
        _caption.Text = content.HasLabel || _defaultLabelId == "" ? content.Label : LocalizationManager.Instance.Get(_defaultLabelId);
        _caption.Object.SetActive(_caption.Text != "");

        List<ResourceView.Content> parts = [.. content.Items?.Select(Describe) ?? []];
        // The separate image and amount share one entry in front of the items: an image with two
        // items gives three entries.
        if (content.HasImage || content.HasAmount) parts.Insert(0, new(content.Image, content.Amount));
        _items.Object.SetActive(parts.Count > 0);
        _items.SetupItems(parts, _itemTemplate);
        Object.Get<ControlLook>()?.Refresh();
        FitWidth();
    }

    /// <summary>
    /// The inventory is only asked when a colour for unaffordable amounts is set; otherwise the
    /// entry keeps its normal colour.
    /// </summary>
    private ResourceView.Content Describe(ItemAmount item)
    {
        var part = new ResourceView.Content(item.Item?.Icon.Load(), item.Amount.ToPlainText());
        return _tooDearColor is { } color && !GameManager.GameArea.Inventory.ContainsItemAmount(item) ? part.SetColor(color) : part;
    }

    private void FitWidth()
    {
        // A button that fills its parent gets its width from there, so it must not be fixed here.
        if (Rect.WidthMode == SizeMode.Fill) return;
        // Measured without a width limit, to learn how much room the content would like.
        var wanted = Object.Get<Row>()!.Measure(float.PositiveInfinity).X;
        Rect.WidthMode = SizeMode.Fixed;
        // With limits of 100 and 300, a wanted width of 80 becomes 100 and one of 350 becomes 300.
        // If the limits contradict each other, the minimum wins.
        Rect.SetSize(new(Math.Max(_minWidth, Math.Min(wanted, _maxWidth)), Rect.Size.Y));
    }

    public sealed class Content
    {
        /// <summary>
        /// Plain text and TextId exclude each other: setting one clears the other, so the last call
        /// decides the label.
        /// </summary>
        private string? _text;

        public TextId TextId { get; private set; }
        public Sprite? Image { get; private set; }
        public IReadOnlyList<ItemAmount>? Items { get; private set; }
        public string? Amount { get; private set; }

        public bool HasImage => Image is not null;
        public bool HasAmount => !string.IsNullOrEmpty(Amount);
        public bool HasItems => Items is not null;
        public bool HasLabel => TextId.HasValue || !string.IsNullOrEmpty(_text);
        public string Label => TextId.HasValue ? LocalizationManager.Instance.Get(TextId) : _text ?? "";

        public Content SetLabelAsTextId(string? key) => SetLabelAsTextId(new TextId(key));

        public Content SetLabelAsTextId(TextId textId)
        {
            (TextId, _text) = (textId, null);
            return this;
        }

        public Content SetLabel(string? text)
        {
            (TextId, _text) = (TextId.None, text);
            return this;
        }

        public Content SetImage(Sprite? sprite)
        {
            Image = sprite;
            return this;
        }

        public Content SetAmount(string? text)
        {
            Amount = text;
            return this;
        }

        public Content SetItem(ItemAmount itemAmount) => SetItems([itemAmount]);

        /// <summary>
        /// Copies the items at once and drops an image set earlier. To show an image beside the
        /// items, call SetImage afterwards. An amount is kept and still gets its own entry.
        /// </summary>
        public Content SetItems(IEnumerable<ItemAmount> items)
        {
            (Items, Image) = ([.. items], null);
            return this;
        }
    }
}
