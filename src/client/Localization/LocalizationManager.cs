using System.Text;
using Game.Managers;
using Moxa.Engine;
using Shared.Platform.Logger;

namespace Game.Localization;

public delegate void OnLocalizationChanged();

/// <summary>The texts in the player's language.</summary>
public sealed class LocalizationManager
{
    /// <summary>Every text exists in this language, and every font has its letters.</summary>
    public const string DefaultLanguage = "en";

    private const string LocalizationFolder = "Localization";
    private const string ConfigFileName = "Config";
    private const string LanguageKey = "Language";

    private static LocalizationManager? _instance;

    private readonly World _world;
    private string[] _supportedLanguages = [];
    private string[] _keys = [];
    private Dictionary<string, string> _texts = [];
    private string _defaultLanguage = "";
    private string? _currentLanguage;

    private LocalizationManager(World world) => _world = world;

    /// <summary>Raised when the language has changed.</summary>
    public static event OnLocalizationChanged? LocalizationChanged;

    /// <summary>The only instance. It is created on first use, and dropped together with the game manager.</summary>
    public static LocalizationManager Instance => _instance ?? Create(GameManager.Instance.World);

    /// <summary>The codes of the languages, in the order in which the language popup lists them.</summary>
    public static IReadOnlyList<string> SupportedLanguages => Instance._supportedLanguages;
    public static string? CurrentLanguage => Instance._currentLanguage;

    public IReadOnlyList<string> Keys => _keys;

    /// <summary>
    /// Returns the text of a key. If there is no text, returns the key between two marks, so that the mistake is noticed.
    /// </summary>
    public string Get(string? id) => id is not null && _texts.TryGetValue(id, out var text) ? text : Missing(id);

    /// <summary>What is shown in place of a missing text.</summary>
    public static string Missing(string? id) => $"XX_{id ?? "null"}_XX";

    /// <summary>Changes to a language such as "pt-BR", to "pt" if only that is supported, or else to the default language.</summary>
    public void SetLocalization(string language)
    {
        if (language == _currentLanguage) return;
        var found = FindSupported(language);
        if (found == _currentLanguage || !TryReadTexts(found)) return;
        _currentLanguage = found;
        _world.Preferences.Set(LanguageKey, found);
        LocalizationChanged?.Invoke();
    }

    public void ChangeToNextLanguage()
    {
        if (_supportedLanguages.Length > 0)
            SetLocalization(_supportedLanguages[(Array.IndexOf(_supportedLanguages, _currentLanguage) + 1) % _supportedLanguages.Length]);
    }

    /// <summary>Drops the texts and all listeners. The next use reads the texts again.</summary>
    public static void Shutdown()
    {
        LocalizationChanged = null;
        _instance = null;
    }

    public static LocalizationManager Create(World world)
    {
        // Set the instance before the first language is loaded, because listeners to LocalizationChanged may already use it.
        _instance = new(world);
        _instance.Initialize();
        return _instance;
    }

    private void Initialize()
    {
        ReadConfig();
        SetLocalization(
            _world.Preferences.Has(LanguageKey) ? _world.Preferences.Get(LanguageKey) : DefaultLocale.GetDefaultLanguage(_world));
    }

    private string FindSupported(string language)
    {
        if (_supportedLanguages.Contains(language)) return language;
        var baseCode = language.Split('-', '_')[0];
        return _supportedLanguages.Contains(baseCode) ? baseCode : _defaultLanguage;
    }

    private void ReadConfig()
    {
        if (Open(ConfigFileName) is not { } reader)
        {
            Log.Error("Cannot load localization configuration file.");
            return;
        }
        _defaultLanguage = reader.ReadString();
        _supportedLanguages = ReadList();
        _keys = ReadList();

        // Both lists in the file have at least one text, so the count is only checked after reading one.
        string[] ReadList()
        {
            var list = new List<string>();
            var count = reader.ReadInt32();
            do list.Add(reader.ReadString());
            while (list.Count < count);
            return [.. list];
        }
    }

    /// <summary>Replaces the texts only after all of the new ones have been read, so a damaged file changes nothing.</summary>
    private bool TryReadTexts(string language)
    {
        if (Open(language) is not { } reader)
        {
            Log.Error($"Cannot load localization from the file: {LocalizationFolder}/{language}");
            return false;
        }
        var texts = new Dictionary<string, string>(_keys.Length);
        try
        {
            foreach (var key in _keys) if (reader.ReadString() is { Length: > 0 } text) texts[key] = text;
        }
        catch (Exception e) when (e is IOException or FormatException or ArgumentException)
        {
            Log.Error($"The texts in {LocalizationFolder}/{language} can't be read: {e.Message}");
            return false;
        }
        _texts = texts;
        return true;
    }

    private BinaryReader? Open(string name)
    {
        if (name == "" || _world.Resources.Load<byte[]>($"{LocalizationFolder}/{name}") is not { } bytes) return null;
        _world.Resources.Unload(bytes);         // No other code needs the bytes.
        return new(new MemoryStream(bytes), Encoding.UTF8);
    }
}
