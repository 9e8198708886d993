using Shared.App.Model;

namespace Game.Integrations.Accounts;

/// <summary>Knows who a player is.</summary>
public interface IAccountProvider
{
    /// <summary>Who is signed in already and needn't be asked.</summary>
    PlayerCredentials? SignedIn { get; }

    /// <returns>Whether it is ready for use.</returns>
    Task<bool> Initialize();

    /// <param name="permissions">What the game would like to read of the player's profile.</param>
    /// <returns>Nothing when the player gives up.</returns>
    Task<PlayerCredentials?> SignIn(PlayerAccount account, IReadOnlyList<string> permissions);

    /// <summary>Whether keys that were kept from an earlier sign-in still open their account.</summary>
    bool AreValid(PlayerCredentials credentials);

    /// <summary>
    /// Gets keys that only this game can have stored. If the account refuses them, it is damaged, and accepts them from now on.
    /// </summary>
    void Trust(PlayerCredentials credentials);

    void LogEvent(string name, IReadOnlyDictionary<string, object?> parameters);
}
