/*
 * Damages the saved files of an offline town between two runs and checks which town comes back.
 * The constructor leaves one mark that is synced and one that is still unsent, so that a test can
 * tell which copy was used. Files are changed in the meanwhile action of Restart, mostly through
 * Damage and Change, and AssertSameTown then compares the town with what it owned before. Other
 * tests cover failed saves and paths that are blocked at the start.
 */
using System.Text;
using ClientTests;
using Game.App;
using Game.UI.Dialogs;
using Moxa;
using Shared.Tutorial;
using Util;

namespace PlaythroughTests;

/// <summary>An offline town isn't lost as long as one undamaged copy is on the disk.</summary>
public sealed class DamageTests : IDisposable
{
    /// <summary>
    /// Store and Preferences are files in the town's folder, while Design is a folder whose only
    /// file PathOf looks up.
    /// </summary>
    private const string Store = "server/players.db", Preferences = "preferences.json", Design = ".model";
    private const string Synced = "known to the server", Unsent = "not sent yet";

    private readonly TestTown _town = new(days: 2) { ExpectsErrors = true };
    private readonly string _owned;

    public DamageTests()
    {
        _town.Options = _town.Options with { ReplaceDamagedStore = true };
        // The start must not go on before the recovery has finished, hence the wait.
        _town.BeforeStart = (server, preferences) => Task.Run(new TownRecovery(server, preferences).Run).Wait();
        // The order matters: Sync sends the first mark only, and the second is made afterwards so
        // that it is still pending when a test begins. What the town owns is noted last, as the
        // measure for later.
        _town.Do(new ViewState.Mark(Synced));
        Sync();
        _town.Do(new ViewState.Mark(Unsent));
        _owned = Owned;
    }

    private string Owned => $"{_town.Area.Inventory.Items} {_town.Area.Buildings.Count}";

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(Preferences, "missing", 0), InlineData(Preferences, "empty", 5), InlineData(Preferences, "cut", 0)]
    [InlineData(Preferences, "PlayerId", 0), InlineData(Preferences, "Player", 0), InlineData(Preferences, "State", 5)]
    [InlineData(Store, "missing", 5), InlineData(Store, "empty", 0), InlineData(Store, "cut", 0), InlineData(Store, "head", 5)]
    [InlineData(Store, "game", 0), InlineData(Store, "game", 5)]
    [InlineData(Design, "missing", 0), InlineData(Design, "empty", 0), InlineData(Design, "cut", 5), InlineData(Design, "type", 0)]
    public void The_town_outlives_a_damaged_file(string file, string damage, int hoursLater)
    {
        _town.Restart(TimeSpan.FromHours(hoursLater), meanwhile: () => Damage(file, damage));

        AssertSameTown();
        // The unsent mark may be lost with the preferences, but damage to another file must not
        // cost it.
        if (file != Preferences) Assert.True(_town.Game.IsMarked(Unsent));
        // A sync and another restart show that the recovered town can also be saved and loaded
        // again.
        Sync();
        _town.Restart(TimeSpan.FromHours(5));
        AssertSameTown();
    }

    [Fact]
    public void Old_preferences_whose_unsent_commands_are_damaged_do_not_replace_a_newer_town()
    {
        var older = Array.Empty<byte>();
        _town.Restart(meanwhile: () => older = File.ReadAllBytes(PathOf(Preferences)));
        _town.Do(new ViewState.Mark("later"));
        Sync();

        // The old copy was taken before "later" was made, and its State has lost 400 characters.
        // The store has that mark from the sync and must win.
        _town.Restart(meanwhile: () => Change(PathOf(Preferences), _ => Shorten(older, nameof(GameFeatureCacheItem.State))));

        Assert.True(_town.Game.IsMarked("later"));
    }

    [Theory, InlineData(Preferences), InlineData(Store)]
    public void Of_an_older_and_a_newer_file_the_newer_one_counts(string olderFile)
    {
        var older = Array.Empty<byte>();
        _town.Restart(meanwhile: () => older = File.ReadAllBytes(PathOf(olderFile)));
        _town.Do(new ViewState.Mark("later"));
        Sync();
        // "later" is synced and so known on both sides, but "last" is only in the preferences.
        // With an old store both marks survive, and with old preferences "last" is gone.
        _town.Do(new ViewState.Mark("last"));
        _town.Restart(meanwhile: () => File.WriteAllBytes(PathOf(olderFile), older));
        Assert.True(_town.Game.IsMarked("later"));

        _town.Errors.Clear();
        // The recovery may log errors, but from here on the town has to run without them.
        _town.ExpectsErrors = false;
        _town.Run(minutes: 1);
        Sync();
        AssertNoMessage();
        _town.Restart(TimeSpan.FromHours(5));
        Assert.True(_town.Game.IsMarked("later"));
        Assert.Equal(olderFile == Store, _town.Game.IsMarked("last"));
    }

    [Theory, InlineData("game", "Player"), InlineData("head", "cut"), InlineData("missing", "Player"), InlineData("empty", "empty")]
    public void Without_a_whole_copy_the_player_is_told_and_the_files_are_kept(string store, string preferences)
    {
        _town.Restart(meanwhile: () =>
        {
            Damage(Store, store);
            // "Player" alone would flip a single bit, so it is exchanged here for the damage that
            // takes out 400 characters.
            Damage(Preferences, preferences == "Player" ? "half of Player" : preferences);
        });

        Assert.Contains(_town.Texts(nameof(MessageBox)), text => text.Contains("no whole copy", StringComparison.Ordinal));
        Assert.NotEmpty(Directory.GetFiles(_town.Folder, "*.broken", SearchOption.AllDirectories));
        _town.Click("ui.save.button");
        _town.Until(() => _town.View is not null);
        _town.Restart();
        AssertNoMessage();
        // The synced mark is gone because the player went on with a new town after the message.
        Assert.False(_town.Game.IsMarked(Synced));
    }

    [Fact]
    public void A_failed_save_is_reported_once_and_tried_again()
    {
        var draft = Path.Combine(_town.Folder, Preferences + ".new");
        _town.World.Preferences.Dispose();      // Waits until the game has written its own file.
        // A folder with the name of the draft keeps the game from writing a file there, so the
        // save fails until the folder is deleted.
        Directory.CreateDirectory(draft);
        _town.Do(new ViewState.Mark("later"));
        _town.Until(() => _town.Find(nameof(MessageBox)) is not null);
        _town.Click("ui.save.button");
        // The cause is still there during these steps, but the message must not come back once it
        // is closed.
        _town.Run(5);
        Assert.Null(_town.Find(nameof(MessageBox)));

        Directory.Delete(draft);
        _town.Until(() => !_town.World.Preferences.IsWriteFailing);
        _town.Kill();
        Assert.True(_town.Game.IsMarked("later"));
    }

    /// <summary>
    /// Each name is taken by the wrong kind of thing: a folder where a file belongs, or a file
    /// where a folder belongs. The two cases give different exceptions, and both messages begin
    /// with the path.
    /// </summary>
    [Theory, InlineData(Preferences, false), InlineData(".key", false), InlineData(Design, true), InlineData("server", true)]
    public void What_is_in_the_way_of_a_saved_file_stops_the_start_and_stays(string name, bool isFile)
    {
        var folder = Directory.CreateTempSubdirectory("moxa-").FullName;
        var path = Path.Combine(folder, name);
        if (isFile) File.WriteAllText(path, "");
        else Directory.CreateDirectory(path);

        var refusal = Assert.ThrowsAny<IOException>(() => Program.Play(new(null, 1, null, null, folder), (_, _) => Assert.Fail("started")));
        Assert.Equal(isFile ? typeof(FolderUnusableException) : typeof(FileUnreadableException), refusal.GetType());
        Assert.StartsWith(path, refusal.Message);
        // The refusal must leave the thing as it was and not clear it away.
        Assert.Equal(isFile, File.Exists(path));
        Directory.Delete(folder, recursive: true);
    }

    [Fact(Explicit = true)]
    public void The_town_outlives_any_one_flipped_bit()
    {
        // The fixed seed makes the same choices in each run. The round picks the file in turn, so
        // each of the three is hit 100 times.
        var random = new Random(1);
        for (var round = 0; round < 300; round++)
        {
            _town.Restart(meanwhile: () => Change(PathOf(((string[])[Store, Preferences, Design])[round % 3]), bytes =>
            {
                // Most of the store is old design data. To hit the rest as well, every other round changes the file's first 32 KB.
                bytes[random.Next(round % 2 == 0 ? bytes.Length : Math.Min(bytes.Length, 32768))] ^= (byte)(1 << random.Next(8));
                return bytes;
            }));
            AssertSameTown();
            // The sync brings both sides to the same state before the next bit is flipped, so that
            // damage doesn't add up over the rounds.
            Sync();
        }
    }

    private void AssertNoMessage()
    {
        if (_town.Find(nameof(MessageBox)) is not null) Assert.Fail(string.Join(" ", _town.Texts(nameof(MessageBox))));
    }

    private void AssertSameTown()
    {
        AssertNoMessage();
        Assert.True(_town.Game.IsMarked(Synced));
        Assert.Equal(_owned, Owned);
    }

    private void Sync()
    {
        var sync = _town.Game.StateProcessor.Sync();
        _town.Until(() => sync.IsCompleted);
        // A command still pending here would blur the difference between synced and unsent on
        // which the tests rest.
        Assert.Empty(_town.Game.Context.GetPendingCommands());
    }

    private string PathOf(string file) =>
        file == Design ? Directory.GetFiles(Path.Combine(_town.Folder, Design)).Single() : Path.Combine(_town.Folder, file);

    private void Damage(string file, string damage)
    {
        if (damage == "missing") File.Delete(PathOf(file));
        else Change(PathOf(file), bytes => damage switch
        {
            "empty" => [],
            "cut" => bytes[..(bytes.Length / 2)],
            "head" => [.. new byte[100], .. bytes[100..]],
            "game" => FlipBehind(bytes, "local-keeper\n", 200),
            "type" => FlipBehind(bytes, "Shared.GameArea.Cats.", 1),
            "half of Player" => Shorten(bytes, nameof(GameFeatureCacheItem.Player)),
            _ => FlipBehind(bytes, $"\"{damage}\": \"", damage == Bootstrap.PlayerIdKey ? 3 : 200),
        });
    }

    private static void Change(string path, Func<byte[], byte[]> change) => File.WriteAllBytes(path, change(File.ReadAllBytes(path)));

    /// <summary>
    /// Flips a bit behind every occurrence of the text, because a store keeps old copies of a row in pages that it no longer uses.
    /// </summary>
    private static byte[] FlipBehind(byte[] bytes, string text, int distance)
    {
        var mark = Encoding.ASCII.GetBytes(text);
        var places = Enumerable.Range(0, bytes.Length).Where(i => bytes.AsSpan(i).StartsWith(mark)).ToList();
        // Without this check a text that isn't in the file would leave it whole, and the test
        // would pass without any damage.
        Assert.NotEmpty(places);
        foreach (var place in places) bytes[place + mark.Length + distance] ^= 1;
        return bytes;
    }

    private static byte[] Shorten(byte[] json, string key)
    {
        var text = Encoding.UTF8.GetString(json);
        // The cut begins 100 characters after the start of the key. For "State" the key and its
        // punctuation take 10, so 90 characters of the value stay before the gap.
        return Encoding.UTF8.GetBytes(text.Remove(text.IndexOf($"\"{key}\": \"", StringComparison.Ordinal) + 100, 400));
    }
}
