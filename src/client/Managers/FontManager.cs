using Game.Assets;
using Game.Localization;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui.Text;

namespace Game.Managers;

/// <summary>Finds each label's font for the player's language, and unloads fonts that aren't needed any more.</summary>
public sealed class FontManager(AssetManager assetManager, FontComparer fontComparer) : ManagerBase
{
    private readonly List<FontComparer.LangAsset> _loadedFonts = [];

    /// <summary>The font that replaces a label's own font in the player's language.</summary>
    public Font GetFontReplacement(Font currentAsset)
    {
        foreach (var loaded in _loadedFonts) if (loaded.IsSameAsset(currentAsset) && loaded.HasCurrentLanguage) return currentAsset;
        var found = fontComparer.GetAsset(currentAsset);
        if (!_loadedFonts.Contains(found)) _loadedFonts.Add(found);
        return found.Asset;
    }

    /// <summary>Always null, because the fonts of all languages are drawn with the same material.</summary>
    public static Material? GetMaterialBaseOnLocalization(string materialName, Font asset) => null;

    protected override void OnInitialize() => LocalizationManager.LocalizationChanged += HandleLocaleChange;

    protected override void OnRelease()
    {
        LocalizationManager.LocalizationChanged -= HandleLocaleChange;
        _loadedFonts.Clear();
    }

    private void HandleLocaleChange()
    {
        foreach (var font in _loadedFonts) if (!IsNeeded(font)) assetManager.Unload(font.Asset);
        _loadedFonts.RemoveAll(font => !IsNeeded(font));
    }

    private static bool IsNeeded(FontComparer.LangAsset font) => font.HasDefaultLanguage || font.HasCurrentLanguage;
}
