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

    /// <summary>The player reads another language now.</summary>
    public static event OnLocalizationChanged? LocalizationChanged;

    /// <summary>The one there is, from its first use on and as long as there is a game manager.</summary>
    public static LocalizationManager Instance => _instance ?? Create(GameManager.Instance.World);

    /// <summary>In the order in which players choose among them.</summary>
    public static IReadOnlyList<string> SupportedLanguages => Instance._supportedLanguages;
    public static string? CurrentLanguage => Instance._currentLanguage;

    public IReadOnlyList<string> Keys => _keys;

    /// <summary>The text of a key. A key without a text is shown, so that somebody notices.</summary>
    public string Get(string? id) => id is not null && _texts.TryGetValue(id, out var text) ? text : Missing(id);

    /// <summary>What stands where a text is missing.</summary>
    public static string Missing(string? id) => $"XX_{id ?? "null"}_XX";

    /// <summary>Changes to a language such as "pt-BR", to "pt" if that is as near as it gets, or else to the default one.</summary>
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
        // Set first, as listeners to the first language may use the instance.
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

        // A list holds at least one text, whatever its count says.
        string[] ReadList()
        {
            var list = new List<string>();
            var count = reader.ReadInt32();
            do list.Add(reader.ReadString());
            while (list.Count < count);
            return [.. list];
        }
    }

    /// <summary>Reads all texts of a language before the first of the old ones is given up.</summary>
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
        _world.Resources.Unload(bytes);         // Nobody else wants it.
        return new(new MemoryStream(bytes), Encoding.UTF8);
    }
}
