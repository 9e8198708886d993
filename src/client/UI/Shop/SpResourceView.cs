/*
 * Looks up the configured premium item among a pack's items and shows its amount, name and
 * picture, or hides the whole object if the pack has none.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>The premium currency that comes with a pack's cat.</summary>
public sealed class SpResourceView : UiPanel<Popup>
{
    [SceneField] private Image _image = null!;
    [SceneField] private LText _label = null!;

    public void Setup(IAPData pack)
    {
        var item = GameManager.GameArea.Config.PremiumItem;
        // Takes the first match only; amounts of further entries aren't added.
        var premium = pack.Items.FirstOrDefault(entry => entry.Item == item);
        Object.SetActive(premium is not null);
        if (premium is null) return;
        // The refresh is left to the next call, when both replacements are set.
        _label.SetTextReplacement("value", premium.Amount, needRefresh: false);
        _label.SetTextReplacement("id_item", item.TitleID);
        _image.ShowPreview(pack.Prefab.LoadPreview(), pack.Icon.Load());
    }
}
