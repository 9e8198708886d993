using Game.Assets;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Common;

/// <summary>The picture of an item. For a cat's token it has two layers: the cat, and behind it the colour of its rarity.</summary>
public sealed class ItemIcon : UiComponent
{
    [SceneField] private Image _background = null!;
    [SceneField] private Image _foreground = null!;

    public Sprite? Background => _background.Sprite;
    public Sprite? Foreground => _foreground.Sprite;

    /// <param name="isAnonymous">Hides which cat a token belongs to.</param>
    public static (Sprite? Background, Sprite? Foreground) GetSprites(Item? item, bool isAnonymous = false)
    {
        if (item is not { ItemCategory: ItemCategory.Token }) return (item?.Icon.Load(), null);
        var rarity = isAnonymous ? nameof(CatRarityName.Locked) : GameManager.GameArea.GetCatModel(item)?.Rarity.Name;
        return (GameManager.UiSettings.CatRaritySettings.GetVisual(rarity).CatBackgroundIcon, isAnonymous ? null : item.Icon.Load());
    }

    public void Show(Item? item)
    {
        var (background, foreground) = GetSprites(item);
        Show(background, foreground);
    }

    public void Show(Sprite? background, Sprite? foreground = null)
    {
        _background.Show(background);
        _foreground.Show(foreground);
    }
}
