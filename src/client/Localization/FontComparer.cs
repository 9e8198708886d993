using Game.Managers;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui.Text;

namespace Game.Localization;

/// <summary>
/// The sets of fonts, each for one or more languages. All sets have the same order: the second font of one replaces the second of another.
/// </summary>
public sealed record FontComparer : ISettings
{
    /// <summary>If two sets name the same language, the first one is used.</summary>
    public IReadOnlyList<FontCompare> Fonts { get; init; } = [];

    /// <summary>Finds the font that replaces the given one in the player's language.</summary>
    public LangAsset GetAsset(Font currentAsset)
    {
        var from = Fonts.FirstOrDefault(set => set.FindRole(currentAsset) >= 0)
            ?? throw new InvalidOperationException($"Cannot find font comparer for ({currentAsset.Name})");
        var language = LocalizationManager.CurrentLanguage;
        var to = Fonts.FirstOrDefault(set => set.Languages.Contains(language))
            ?? throw new InvalidOperationException($"Cannot find font comparer for language ({language})");
        var path = to.Assets[from.FindRole(currentAsset)].AssetPath;
        var font = GameManager.Instance.Assets.Load<Font>(path) ?? throw new InvalidOperationException($"There is no font '{path}'.");
        return new(to.Languages, font);
    }

    public sealed record FontCompare
    {
        public IReadOnlyList<string?> Languages { get; init; } = [];
        public IReadOnlyList<FontAsset> Assets { get; init; } = [];

        /// <returns>The font's index in the set, or -1.</returns>
        public int FindRole(Font font)
        {
            for (var i = 0; i < Assets.Count; i++) if (Assets[i].Contains(font)) return i;
            return -1;
        }
    }

    public readonly record struct FontAsset(string AssetPath)
    {
        public string AssetName => AssetPath[(AssetPath.LastIndexOf('/') + 1)..];
        public bool Contains(Font font) => AssetName == font.Name;
    }

    /// <summary>A font that was loaded for some languages.</summary>
    public sealed record LangAsset(IReadOnlyList<string?> Languages, Font Asset)
    {
        public bool HasDefaultLanguage => Languages.Contains(LocalizationManager.DefaultLanguage);
        public bool HasCurrentLanguage => Languages.Contains(LocalizationManager.CurrentLanguage);
        public bool IsSameAsset(Font font) => Asset.Name == font.Name;
    }
}
