/*
 * Fills its toggle group on opening with the supported languages and turns on the toggle of the
 * current one. A toggle carries its own LangId, which HandleToggle passes on to the
 * LocalizationManager, so the popup itself stores no choice.
 */
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Settings;

/// <summary>Lets the player choose a language. All texts change at once, and the dialog stays open.</summary>
[Popup(nameof(LanguagePopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class LanguagePopup : Popup
{
    [SceneField] private UiToggleGroup _toggleGroup = null!;
    [SceneField] private ToggleLanguageView _language = null!;

    public static async Task<LanguagePopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<LanguagePopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public override void DebugOpen() => Open();

    public static void HandleToggle(ToggleLanguageView toggle) => LocalizationManager.Instance.SetLocalization(toggle.LangId);

    protected override void OnOpen(bool isReopening)
    {
        // The mark comes from CurrentLanguage at each opening, so it also fits a language that was
        // set elsewhere.
        foreach (var toggle in _toggleGroup.Transform.SetupItems(LocalizationManager.SupportedLanguages, _language))
            toggle.IsOn = toggle.LangId == LocalizationManager.CurrentLanguage;
    }
}
