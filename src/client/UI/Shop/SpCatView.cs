/*
 * Fills a pack's cat panel from one CatData: the model goes to the item view, the texts come from
 * the cat and its rarity, and the colours and backgrounds from the visual settings looked up by
 * the rarity's name.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Cats;

namespace Game.UI.Shop;

/// <summary>The animated cat of a pack, with its name, its rarity and its first skill.</summary>
public sealed class SpCatView : UiComponent
{
    [SceneField] private UIRendererItemView _view = null!;
    [SceneField] private LText _name = null!;
    [SceneField] private LText _rarity = null!;
    [SceneField] private LText _skillDescription = null!;
    [SceneField] private Image _headerBkgImage = null!;
    [SceneField] private Image _nameBkgImage = null!;

    public void Setup(CatData cat)
    {
        _view.Setup(cat);
        // The trigger comes after Setup, which gives the view its cat; a view without an animator
        // just skips it.
        _view.Animator?.Trigger("SitStart");
        _name.ChangeTextId(cat.TitleID);
        _skillDescription.Object.SetActive(cat.SkillInfos.Count > 0);
        // Only the first skill is described. Placeholder "0" receives the bonus that the rarity's
        // start level gives for the cat's profession, not that of a level the player has reached.
        if (cat.SkillInfos is [var first, ..])
            _skillDescription.SetTextParams(
                TextParams.Format(first.Model.DescriptionID, "0", cat.Rarity.StartLevel.GetBonus(cat.Profession)));

        var look = GameManager.UiSettings.CatRaritySettings.GetVisual(cat.Rarity.Name);
        _rarity.ChangeTextId(cat.Rarity.TitleID);
        _rarity.SetColor(look.SpRarityColor);
        // A rarity's own sprite is drawn in white, which leaves its colours unchanged.
        ShowGround(_headerBkgImage, look.SpHeaderBkgSprite, look.Color);
        ShowGround(_nameBkgImage, look.SpNameBkgSprite, look.Color);
    }

    /// <summary>If a rarity has no background of its own, the plain one is tinted.</summary>
    private static void ShowGround(Image image, Sprite? own, Color tint) =>
        (image.Sprite, image.Color) = own is null ? (image.Sprite, tint) : (own, Color.White);
}
