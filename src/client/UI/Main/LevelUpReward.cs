/*
 * Fills one cell of the level-up reward with an icon and an amount; an entry without an item
 * passes null as its icon.
 */
using Game.Assets;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>One item of a level's reward.</summary>
public sealed class LevelUpReward : UiPanel<LevelUpPopup>
{
    [SceneField] private Image _image = null!;
    [SceneField] private Label _count = null!;

    public void Setup(ItemAmount item)
    {
        _image.Show(item.Item?.Icon.Load());
        _count.Text = $"{item.Amount}";
    }
}
