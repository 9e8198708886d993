/*
 * Opens a dialog for one cat, with its card, a description and a button that leads to the places
 * where its token is found. TryOpen stores the cat before it calls Open, because OnOpen reads it.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Shared.Assets;

namespace Game.UI.CatsUi;

/// <summary>Describes a cat for which the player hasn't collected enough tokens yet.</summary>
[Popup(nameof(CatopediaLockCatPopup))]
public sealed class CatopediaLockCatPopup : Popup
{
    [SceneField] private CatopediaItem _catopediaItem = null!;
    [SceneField] private LText _catDescription = null!;
    [SceneField] private SceneObject _button = null!;

    private CatStatus.Content _content = null!;

    public static async Task<CatopediaLockCatPopup> TryOpen(CatStatus.Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<CatopediaLockCatPopup>(UIManager.Layers.Ui);
        popup._content = content;
        popup.Open();
        return popup;
    }

    public Task OnFindTokenClick()
    {
        if (IsClosing) return Task.CompletedTask;
        // Closed is emptied before SimpleClose, so that this close finds no handler there. The
        // close isn't awaited, so FindItemPopup may open while this dialog is still closing.
        Closed = null;
        SimpleClose();
        return FindItemPopup.TryOpen(_content.Model!.Purchase.Item!);
    }

    protected override void OnOpen(bool isReopening)
    {
        var model = _content.Model!;
        _catopediaItem.Setup(_content);
        // An unknown cat gets a general text and no button.
        var description = _content.IsUnknown ? "ui.adv.desc.locked" : model.DescriptionID.Key;
        _catDescription.SetTextParams(TextParams.Format(description, "0", model.Rarity.StartLevel.GetBonus(model.Profession)));
        _button.SetActive(!_content.IsUnknown);
    }
}
