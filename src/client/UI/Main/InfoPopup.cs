/*
 * Shows a picture and a text handed over by TryOpen, which stores both on the popup before it
 * calls Open, because OnOpen reads them from there to fill the scene's image and label.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Main;

/// <summary>Explains something with a text, and a picture if there is one.</summary>
[Popup(nameof(InfoPopup))]
public sealed class InfoPopup : Popup
{
    [SceneField] private Image _image = null!;
    [SceneField] private LText _text = null!;

    private SpriteRef _spriteRef;
    private TextParams _textParams;

    public static async Task<InfoPopup> TryOpen(SpriteRef spriteRef, TextParams textParams)
    {
        var popup = await GameManager.Instance.UI.AddPopup<InfoPopup>(UIManager.Layers.Ui);
        (popup._spriteRef, popup._textParams) = (spriteRef, textParams);
        popup.Open();
        return popup;
    }

    protected override void OnOpen(bool isReopening)
    {
        base.OnOpen(isReopening);
        _image.Sprite = _spriteRef.HasValue ? _spriteRef.Load() : null;
        // An empty reference gives a null sprite, and the whole image object is then switched off.
        _image.Object.SetActive(_image.Sprite is not null);
        _text.SetTextParams(_textParams);
    }
}
