using Game.Assets;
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
        _image.Sprite = item.Item?.Icon.Load();
        _image.Enabled = _image.Sprite is not null;
        _count.Text = $"{item.Amount}";
    }
}
