/*
 * Harms one file of a town that is linked to a local account and checks that the same town comes
 * back. The constructor marks the town, copies two of its files and only then links it, so the
 * mark later tells the old town from a new one. Tests change files in the callback of Restart,
 * while the game is down, and then call ReturnToTown, which signs in if the game asks and reports
 * whether it did. A second restart shows whether the repair lasts.
 */
using System.Text;
using ClientTests;
using Game.App;
using Game.Integrations.Accounts;
using Game.UI.Dialogs;
using Game.UI.ScenarioPopups;
using Game.UI.Settings;
using Moxa;
using Moxa.Engine.Input;
using Shared.App.Model;

namespace PlaythroughTests;

/// <summary>
/// When any one file is damaged, a linked town still opens, perhaps after signing in, and the tutorial never starts again.
/// </summary>
public sealed class LinkedTownTests : IDisposable
{
    /// <summary>
    /// Paths relative to the town's folder. The constant Key hides the input type of the same name,
    /// which is therefore written in full below.
    /// </summary>
    private const string Accounts = LocalAccounts.FileName, Key = ".key", Preferences = "preferences.json", Store = "server/players.db";
    private const string Name = "Wick", Password = "sardines for two", Mark = "kept";

    private readonly TestTown _town = new(days: 2) { ExpectsErrors = true };

    /// <summary>The files as they were before the town was linked.</summary>
    private readonly Dictionary<string, byte[]> _unlinked;

    public LinkedTownTests()
    {
        _town.Options = _town.Options with { ReplaceDamagedStore = true };
        // Wait holds up the start until the recovery is done. Task.Run moves it to the thread
        // pool, so that it can't depend on the thread that is blocked here.
        _town.BeforeStart = (server, preferences) => Task.Run(new TownRecovery(server, preferences).Run).Wait();
        _town.Game.Mark(Mark);
        // These copies must be made before the next statement links the town.
        _unlinked = ((string[])[Preferences, Store]).ToDictionary(file => file, file => File.ReadAllBytes(PathOf(file)));
        _town.BeginAnew(() => _town.Game.SocialLogin.MoveProgress(TrySignIn()));
        _town.HasStory = true;
    }

    private bool IsAsked => _town.Find("ui.signin.new") is not null;

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// The last value says whether the player has to sign in again. A text as damage names the
    /// place in front of the changed letter: behind "KeysHas" it is the h of the property's name,
    /// while the longer text with the quotes reaches into its value.
    /// </summary>
    [Theory]
    [InlineData(Key, "missing", true), InlineData(Key, "cut", true), InlineData(Key, "changed", true)]
    [InlineData(Accounts, "missing", true), InlineData(Accounts, "cut", true)]
    [InlineData(Accounts, "\"wic", true), InlineData(Accounts, "KeysHash\":\"", false), InlineData(Accounts, "KeysHas", false)]
    [InlineData(Preferences, "missing", true), InlineData(Preferences, "cut", true)]
    [InlineData(Preferences, "PlayerSource\": \"locked:", true), InlineData(Preferences, "PlayerId\": \"loc", false)]
    [InlineData(Store, "missing", false), InlineData(Store, "cut", false), InlineData(Store, "changed", false)]
    public void It_outlives_a_damaged_file(string file, string damage, bool asks)
    {
        _town.Restart(meanwhile: () => Damage(PathOf(file), damage));
        Assert.Equal(asks, ReturnToTown());
        _town.Restart();
        // After the first return the game must open by itself, also in the cases where it had to
        // ask before.
        Assert.False(ReturnToTown());
    }

    [Theory, InlineData(Preferences, true), InlineData(Store, false)]
    public void It_outlives_a_file_from_before_it_was_linked(string file, bool asks)
    {
        // Let the linked town go on for a minute, so that the old file is behind the others when
        // it is put back.
        _town.Run(minutes: 1);
        _town.Restart(meanwhile: () => File.WriteAllBytes(PathOf(file), _unlinked[file]));
        Assert.Equal(asks, ReturnToTown());
        _town.Run(minutes: 1);
        // A conflict with the server would show up as a message box only after some play, hence
        // the minute before.
        Assert.Null(_town.Find(nameof(MessageBox)));
    }

    /// <summary>
    /// Runs only on explicit request, since it restarts the town for each of 300 rounds.
    /// </summary>
    [Fact(Explicit = true)]
    public void It_outlives_any_damage_to_any_one_file()
    {
        var random = new Random(TestTown.DefaultSeed);
        Dictionary<string, byte[]> whole = [];
        // Read the files while the town is down, so that they belong to the same moment.
        _town.Restart(meanwhile: () => whole = Files().ToDictionary(path => path, File.ReadAllBytes));
        for (var round = 0; round < 300; round++)
        {
            var (path, bytes) = whole.ElementAt(random.Next(whole.Count));
            // The bit is one of 1, 2, 4 up to 128, so the exclusive or below changes exactly one
            // bit of the byte at this place.
            var (place, bit) = (random.Next(bytes.Length), 1 << random.Next(8));
            _town.Restart(meanwhile: () =>
            {
                // Restore all files first, because the town may not survive two damaged files at a time.
                foreach (var file in Files()) File.Delete(file);
                foreach (var (file, content) in whole) File.WriteAllBytes(file, content);
                // Of five rounds one deletes the file, one cuts it at the random place and three
                // flip a bit: 60, 60 and 180 in all.
                if (round % 5 == 0) File.Delete(path);
                else if (round % 5 == 1) File.WriteAllBytes(path, bytes[..place]);
                else File.WriteAllBytes(path, [.. bytes.Select((value, i) => i == place ? (byte)(value ^ bit) : value)]);
            });
            // The round, path and place in the message are what is needed to repeat a failure.
            try { ReturnToTown(); }
            catch (Exception e) { throw new InvalidOperationException($"Round {round}: {path}, byte {place} of {bytes.Length}.", e); }
        }

        // Lists the folder anew at each call, so files that were created since the copy are
        // deleted too.
        string[] Files() => Directory.GetFiles(_town.Folder, "*", SearchOption.AllDirectories);
    }

    [Fact]
    public void Neither_a_wrong_password_nor_an_unknown_name_opens_it_and_a_new_town_leaves_it_in_the_store()
    {
        // Remember the player's number, to prove at the end that the same town returns and not a
        // copy of it.
        var kept = Bootstrap.App!.LocalProgress.PlayerId;
        // A missing key makes the game ask for a sign-in, as in the cases above.
        _town.Restart(meanwhile: () => File.Delete(PathOf(Key)));
        _town.Until(() => IsAsked);
        SignIn("herring");
        _town.Until(() => _town.Texts("AccountPopup/Note").Contains(TestTown.Say("ui.account.wrong")));
        _town.Press(Moxa.Engine.Input.Key.Escape);
        _town.Until(() => IsAsked);
        SignIn("herring", "Wack");
        _town.Until(() => _town.Find("ui.notice.close") is not null);
        _town.Click("ui.notice.close");

        _town.Restart();        // The game asks again whether to sign in.
        _town.Until(() => IsAsked);
        _town.Click("ui.signin.new");
        _town.UntilShown<MovieIntroPopup>();
        _town.Restart();
        // Give the question time to appear, or its absence would prove nothing.
        _town.Run(seconds: 2);
        Assert.False(IsAsked);
        Assert.False(_town.Game.IsMarked(Mark));

        // Signing in from the new town must lead back to the old one, which the store has kept.
        _town.BeginAnew(() => _town.Game.SocialLogin.MergeProgress(TrySignIn()));
        Assert.Equal(kept, Bootstrap.App!.LocalProgress.PlayerId);
        Assert.True(_town.Game.IsMarked(Mark));
    }

    private string PathOf(string file) => Path.Combine(_town.Folder, file);

    /// <summary>Signs in if the game asks for that, and checks that the old town opens, and not the tutorial.</summary>
    private bool ReturnToTown()
    {
        _town.Run(seconds: 2);
        // Keep the answer now, because the question is gone after signing in.
        var isAsked = IsAsked;
        if (isAsked)
        {
            Assert.Null(_town.Shown<MovieIntroPopup>());
            _town.BeginAnew(() => SignIn(Password));
        }
        Assert.True(_town.Game.IsMarked(Mark));
        return isAsked;
    }

    /// <summary>
    /// Goes straight to the accounts in the town's folder, without the popup, and blocks until the
    /// result is there. Name and password must be accepted, as callers rely on a result.
    /// </summary>
    private PlayerCredentials TrySignIn() => new LocalAccounts(_town.Folder).TrySignIn(PlayerAccount.Facebook, Name, Password).Result!;

    private void SignIn(string password, string name = Name)
    {
        _town.Click("ui.account.signin");
        _town.UntilShown<AccountPopup>();
        _town.Write("AccountPopup/Name", name);
        _town.Write("AccountPopup/Password", password);
        _town.Press(Moxa.Engine.Input.Key.Enter);
    }

    /// <param name="damage">"missing", "cut", "changed", or the text behind which a letter is changed.</param>
    private static void Damage(string path, string damage)
    {
        var bytes = File.ReadAllBytes(path);
        if (damage == "missing") File.Delete(path);
        else if (damage == "cut") File.WriteAllBytes(path, bytes[..(bytes.Length / 2)]);
        else
        {
            var place = damage == "changed" ? bytes.Length / 2 : IndexOfLetterAfter(damage, bytes);
            // An A becomes B and anything else A, so the byte is different in every case.
            bytes[place] = (byte)(bytes[place] == 'A' ? 'B' : 'A');
            File.WriteAllBytes(path, bytes);
        }
    }

    private static int IndexOfLetterAfter(string text, byte[] bytes)
    {
        var place = bytes.AsSpan().IndexOf(Encoding.ASCII.GetBytes(text)) + text.Length;
        // Skip escaped characters: a change there would make the whole file unreadable.
        while (!char.IsAsciiLetter((char)bytes[place]) || bytes.AsSpan(place - 5, 5).Contains((byte)'\\')) place++;
        return place;
    }
}
