using Shared.App.Model;

namespace Game.Integrations.Accounts;

/// <summary>Signs players in to their accounts.</summary>
public interface IAccountProvider
{
    /// <summary>The player who is signed in already and needn't be asked, or null.</summary>
    PlayerCredentials? SignedIn { get; }

    /// <returns>Whether the provider is ready for use.</returns>
    Task<bool> Initialize();

    /// <param name="permissions">What the game would like to read of the player's profile.</param>
    /// <returns>Null if the player gives up.</returns>
    Task<PlayerCredentials?> SignIn(PlayerAccount account, IReadOnlyList<string> permissions);

    /// <summary>Whether keys that were kept from an earlier sign-in still open their account.</summary>
    bool AreValid(PlayerCredentials credentials);

    /// <summary>
    /// Makes an account accept these keys from now on, even if it has refused them. Call this only with keys that were stored encrypted:
    /// only this game can have written them, so if the account refuses them, the account's own data is damaged.
    /// </summary>
    void Trust(PlayerCredentials credentials);

    void LogEvent(string name, IReadOnlyDictionary<string, object?> parameters);
}
