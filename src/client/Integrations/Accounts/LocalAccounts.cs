using System.Security.Authentication;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Game.UI.Settings;
using Shared.App.Model;
using Shared.Platform.Service;
using Util;

namespace Game.Integrations.Accounts;

/// <summary>
/// Keeps accounts with names and passwords on this computer. The client signs in to them, and the server inside the game checks the
/// sign-in. The client sends keys that are derived from the password, and the file contains only a hash of these keys.
/// </summary>
public sealed class LocalAccounts(string dataFolder) : IAccountProvider, IServiceAuthenticator<string, PlayerCredentials>
{
    public const string FileName = "accounts.json";

    private const int Iterations = 600_000, SaltSize = 16, KeySize = 32;

    private readonly string _file = Path.Combine(dataFolder, FileName);
    private readonly Lock _lock = new();

    /// <summary>Several people may share a computer, so everybody is asked every time.</summary>
    PlayerCredentials? IAccountProvider.SignedIn => null;

    /// <summary>Whether there is an account with this name, in upper or lower case.</summary>
    public bool IsKnown(string name) => Find(UserId(name)) is not null;

    /// <summary>Signs in, or creates the account if the name is new. Slow on purpose, so that nobody can try many passwords.</summary>
    /// <returns>Null for a wrong password.</returns>
    public Task<PlayerCredentials?> TrySignIn(PlayerAccount kind, string name, string password) => Task.Run(() =>
    {
        var id = UserId(name);
        var account = Find(id) ?? new(RandomNumberGenerator.GetBytes(SaltSize), Iterations, KeysHash: null);
        var credentials = Derive(WithPlainSpaces(password));
        // Somebody else may have taken the name since it was looked for.
        if (account.KeysHash is null) Change(id, now => IsWhole(now) ? now! : account with { KeysHash = Hash(credentials.Keys!) });
        // Older accounts may have another kind of space in their password, so try the password as it was typed.
        if (!AreValid(credentials)) credentials = Derive(password);
        return AreValid(credentials) ? credentials : null;

        PlayerCredentials Derive(string password) => new(id, kind, Convert.ToBase64String(Rfc2898DeriveBytes.Pbkdf2(
            password.Normalize(), account.Salt, account.Iterations, HashAlgorithmName.SHA256, KeySize)));
    });

    public bool AreValid(PlayerCredentials credentials) =>
        credentials is { UserId: { } id, Keys: { } keys }
        && Read().GetValueOrDefault(id)?.KeysHash is { } expected
        && CryptographicOperations.FixedTimeEquals(Hash(keys), expected);

    public void Trust(PlayerCredentials credentials)
    {
        if (credentials is { UserId: { } id, Keys: { } keys } && Read().GetValueOrDefault(id) is { } account && !AreValid(credentials))
            Change(id, _ => account with { KeysHash = Hash(keys) });
    }

    public Task<string> Authenticate(PlayerCredentials credentials) => AreValid(credentials)
        ? Task.FromResult(credentials.UserId)
        : Task.FromException<string>(new AuthenticationException($"These aren't the keys of {credentials}."));

    Task<bool> IAccountProvider.Initialize() => Task.FromResult(true);
    Task<PlayerCredentials?> IAccountProvider.SignIn(PlayerAccount account, IReadOnlyList<string> permissions) =>
        AccountPopup.Ask(this, account);

    /// <summary>Does nothing: local accounts send no events.</summary>
    void IAccountProvider.LogEvent(string name, IReadOnlyDictionary<string, object?> parameters) { }

    private string UserId(string name)
    {
        var id = name.Trim().Normalize().ToLowerInvariant();
        var known = Read();
        // An exact match goes first, because older names may differ only in their kind of space.
        return known.ContainsKey(id) ? id : known.Keys.FirstOrDefault(other => WithPlainSpaces(other) == WithPlainSpaces(id)) ?? id;
    }

    /// <summary>Some keyboards type a hard space when AltGr is still down. Nobody can see the difference.</summary>
    private static string WithPlainSpaces(string text) => string.Concat(text.Select(c => char.IsWhiteSpace(c) ? ' ' : c));

    private static byte[] Hash(string keys) => SHA256.HashData(Encoding.UTF8.GetBytes(keys));

    private Dictionary<string, Account> Read()
    {
        // If the file is damaged, the towns are still on the server: players get theirs back by setting a password for their name again.
        lock (_lock) return JsonFile.ReadOrNew<Dictionary<string, Account>>(_file);
    }

    /// <summary>
    /// Finds an account. Returns null also for a damaged account that can't check a password any more, so that a player can create an
    /// account with its name again.
    /// </summary>
    private Account? Find(string id) => Read().GetValueOrDefault(id) is var account && IsWhole(account) ? account : null;

    private static bool IsWhole(Account? account) => account is { Salt.Length: > 0, Iterations: > 0, KeysHash: not null };

    private void Change(string id, Func<Account?, Account> change)
    {
        lock (_lock)
        {
            var accounts = Read();
            accounts[id] = change(accounts.GetValueOrDefault(id));
            AtomicFile.Write(_file, stream => JsonSerializer.Serialize(stream, accounts), isPrivate: true);
        }
    }

    private sealed record Account(byte[] Salt, int Iterations, byte[]? KeysHash);
}
