/*
 * Checks what the engine reads from and writes to disk: Preferences, and Resources loaded by name.
 * The test runner builds a new instance for each case, so each works in a temporary folder of its
 * own, which Dispose deletes with all it holds. Files are therefore closed before a test ends,
 * which is why Preferences are held in using declarations or blocks.
 */
using Moxa.Engine.Storage;

namespace EngineTests;

public sealed class StorageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Hides the framework's class of the same name, so the tests have to write System.IO.File in
    /// full.
    /// </summary>
    private string File(string name) => Path.Combine(_folder, name);

    [Fact]
    public void Preferences_come_back_as_they_were_set()
    {
        // 300,000 bytes become 400,000 characters, a value far longer than the others.
        var state = Convert.ToBase64String(new byte[300_000]);
        using (var preferences = new Preferences(File("p.json")))
        {
            preferences.Set("Volume", 0.0001f);
            preferences.Set("Count", -7);
            preferences.Set("Name", "Mögli \"the cat\"");
            preferences.Set("Gone", 1);
            preferences.Save();
            // Set after the last Save, like the deletion below, so both reach the file only if
            // Dispose writes them.
            preferences.Set("State", state);
            preferences.Delete("Gone");
        }
        using var read = new Preferences(File("p.json"));
        Assert.Equal((0.0001f, -7, "Mögli \"the cat\"", state),
            (read.Get("Volume", 0.5f), read.Get("Count", 0), read.Get("Name"), read.Get("State")));
        Assert.False(read.Has("Gone"));
        Assert.Equal((0.5f, "none"), (read.Get("Gone", 0.5f), read.Get("Gone", "none")));
        // Saving must leave no temporary file beside the real one.
        Assert.Equal([File("p.json")], Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_broken_file_is_put_aside_and_the_player_goes_on()
    {
        // The text breaks off inside a value, as after an interrupted write.
        System.IO.File.WriteAllText(File("p.json"), "{\"Volume\": \"0.");
        using var preferences = new Preferences(File("p.json"));
        Assert.False(preferences.Has("Volume"));
        Assert.True(System.IO.File.Exists(File("p.json.broken")));
    }

    [Fact]
    public async Task Resources_are_found_by_name_and_type_and_loaded_once()
    {
        Directory.CreateDirectory(File("texts"));
        System.IO.File.WriteAllText(File("texts/en.txt"), "purr");
        System.IO.File.WriteAllText(File("texts/en.bytes"), "meow");
        var resources = new Resources(_folder);
        resources.Register(".txt", (_, path) => System.IO.File.ReadAllText(path));
        resources.Register(".bytes", (_, path) => System.IO.File.ReadAllBytes(path));
        // Two files share this name; the type asked for decides between the text and the bytes.
        var text = resources.Load<string>("texts/en");
        Assert.Equal("purr", text);
        Assert.Equal("meow"u8.ToArray(), await resources.LoadAsync<byte[]>("texts/en"));
        Assert.Same(text, resources.Load<object>("texts/en"));
        Assert.Null(resources.Load<string>("texts/de"));
    }

    [Theory, InlineData("../secret"), InlineData("a/../../secret"), InlineData("/secret"), InlineData("a//secret"), InlineData("..\\secret"), InlineData("")]
    public void No_name_leads_out_of_the_content(string name)
    {
        // The secret lies beside the content folder, so a name that climbs out would find a real
        // file. The folder a exists so that the path through it can be resolved.
        System.IO.File.WriteAllText(File("secret.txt"), "x");
        Directory.CreateDirectory(File("content/a"));
        var resources = new Resources(File("content"));
        resources.Register(".txt", (_, path) => System.IO.File.ReadAllText(path));
        Assert.Null(resources.Load<string>(name));
    }
}
