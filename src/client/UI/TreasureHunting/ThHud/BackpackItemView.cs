/*
 * Shows one cell of the backpack's grid, and hides the item view for null, which BackpackView
 * passes for the cells after the last item.
 */
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>A pocket of the backpack. It may be empty.</summary>
public sealed class BackpackItemView : UiComponent, IContentSetup<ItemAmount?>
{
    [SceneField] private ItemView _itemView = null!;

    public void Setup(ItemAmount? content)
    {
        _itemView.Object.SetActive(content is not null);
        if (content is not null) _itemView.Setup(new ItemView.Content(content, isAnonymous: false));
    }
}
