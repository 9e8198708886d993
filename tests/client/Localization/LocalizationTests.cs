/*
 * Checks how LocalizationManager chooses a language and what it does when texts can't be read. The
 * constructor writes a small set of binary language files into a temporary folder, which serves as
 * the content of the worlds that Start creates. The current language and the change event are
 * static, so the tests share them and Dispose has to shut the manager down.
 */
using System.Text;
using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Storage;

namespace ClientTests;

public sealed class LocalizationTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-texts-").FullName;
    private readonly List<World> _worlds = [];
    private LocalizationManager? _texts;

    public LocalizationTests()
    {
        // Config holds a language, the list of languages and the list of text ids. The language
        // files have no ids: their texts follow the order of that list, so "Tea" belongs to
        // "only.english".
        Write("Config", writer =>
        {
            writer.Write("en");
            WriteList(writer, "en", "pt", "pt-BR", "broken");
            WriteList(writer, "hello", "only.english");
        });
        Write("en", writer => Array.ForEach(["Hello", "Tea"], writer.Write));
        Write("pt", writer => Array.ForEach(["Olá", ""], writer.Write));
        Write("pt-BR", writer => Array.ForEach(["Oi", ""], writer.Write));
        // One text for two ids: reading the second runs past the end of the file.
        Write("broken", writer => writer.Write("Hm"));
    }

    public void Dispose()
    {
        // The manager goes first, then the worlds it was created for, and last the folder they
        // read from.
        LocalizationManager.Shutdown();
        foreach (var world in _worlds) world.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// A stored language goes before that of the machine. If the exact one is missing, its region
    /// is dropped, so "pt_AO" and "pt-XX" both give "pt"; an unknown language gives "en".
    /// </summary>
    [Theory]
    [InlineData(null, "pt_AO", "pt", "Olá")]
    [InlineData("pt-BR", "en", "pt-BR", "Oi")]
    [InlineData("pt-XX", "en", "pt", "Olá")]
    [InlineData(null, "xx-YY", "en", "Hello")]
    public void The_nearest_language_is_chosen_and_saved(string? stored, string machine, string language, string hello)
    {
        var preferences = new Preferences();
        if (stored is not null) preferences.Set("Language", stored);
        Start(preferences, machine);

        Assert.Equal((language, hello), (LocalizationManager.CurrentLanguage, _texts!.Get("hello")));
        Assert.Equal(language, preferences.Get("Language"));
    }

    [Fact]
    public void Texts_that_cannot_be_read_leave_the_old_ones()
    {
        Start(new(), "en");
        var changes = 0;
        // Subscribed after the start, so the first loading isn't counted.
        LocalizationManager.LocalizationChanged += () => changes++;

        _texts!.SetLocalization("en-GB");
        _texts.SetLocalization("broken");
        // "en-GB" leads to "en", which is already in use, and "broken" fails; neither may raise
        // the event.
        Assert.Equal(("en", "Hello", 0), (LocalizationManager.CurrentLanguage, _texts.Get("hello"), changes));

        _texts.ChangeToNextLanguage();
        // The next language in the list is "pt". Its text for "only.english" is empty and is
        // marked like a missing one, not replaced by the English text.
        Assert.Equal(("Olá", "XX_only.english_XX", "XX_null_XX", 1),
            (_texts.Get("hello"), _texts.Get("only.english"), _texts.Get(null), changes));
    }

    private void Start(Preferences preferences, string machine)
    {
        _worlds.Add(new World(content: _folder) { Preferences = preferences, Application = new() { Locale = machine } });
        _texts = LocalizationManager.Create(_worlds[^1]);
    }

    private void Write(string name, Action<BinaryWriter> write)
    {
        Directory.CreateDirectory(Path.Combine(_folder, "Localization"));
        using var writer = new BinaryWriter(File.Create(Path.Combine(_folder, "Localization", name)), Encoding.UTF8);
        write(writer);
    }

    private static void WriteList(BinaryWriter writer, params string[] list)
    {
        writer.Write(list.Length);
        foreach (var text in list) writer.Write(text);
    }
}
