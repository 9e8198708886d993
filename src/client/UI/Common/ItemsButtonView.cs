using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>Shows a caption and a list of items on a button. If there are several items, the caption is usually hidden.</summary>
public class ItemsButtonView : UiComponent
{
    [SceneField] private AutoAdjustText? _caption;
    [SceneField] private RectTransform _items = null!;
    [SceneField] private ImageTextView _itemTemplate = null!;

    /// <summary>The colour of an amount that the player can't pay. Null if the items aren't a price.</summary>
    [SceneField] private Color? _tooDearColor = null;

    private Color? _enoughColor;

    public Content Data { get; private set; } = new();

    public void Setup(Content content, bool refresh = true)
    {
        Data = content;
        if (refresh) Refresh();
    }

    public virtual void Refresh()
    {
        _caption?.Object.SetActive(Data.ShowLabel);
        if (Data.ShowLabel) _caption?.Setup(Data.LabelId.HasValue ? LocalizationManager.Instance.Get(Data.LabelId) : Data.TextLabel!);
        _items.Object.SetActive(Data.Items.Count > 0);
        _items.SetupItems([.. Data.Items.Select(Describe)], _itemTemplate);
    }

    private ImageTextView.Content Describe(ItemAmount item)
    {
        if (_tooDearColor is not { } tooDear || _caption is null) return new(item);
        // Remembers the original colour, because the caption turns grey while the button is disabled.
        _enoughColor ??= _caption.Text.Color;
        return new ImageTextView.Content(item).SetColors(_enoughColor.Value, tooDear);
    }

    public sealed class Content
    {
        private bool _forceShow;

        public TextId LabelId { get; private set; }
        public string? TextLabel { get; private set; }
        public ItemArray Items { get; } = [];
        public bool ShowLabel => (_forceShow || Items.Count <= 1) && (LabelId.HasValue || !string.IsNullOrEmpty(TextLabel));

        public Content SetLabel(TextId textId, bool forceShow = false)
        {
            (LabelId, _forceShow) = (textId, forceShow);
            return this;
        }

        public Content SetTextLabel(string? text, bool forceShow = false)
        {
            (TextLabel, _forceShow) = (text, forceShow);
            return this;
        }

        public Content SetItemsArray(IEnumerable<ItemAmount>? items)
        {
            Items.Clear();
            Items.SafeMerge(items);
            return this;
        }

        public Content SetItemAmount(ItemAmount? itemAmount)
        {
            Items.Clear();
            if (itemAmount?.Item is not null) Items.Add(itemAmount);
            return this;
        }
    }
}
