using Shared.App.Model;

namespace Game.Integrations.Accounts;

/// <summary>Signs in to accounts of the kind <see cref="PlayerAccount.Apple"/>, without asking for the player's name or address.</summary>
public static class AppleSignIn
{
    private static IAccountProvider? _provider;

    /// <param name="provider">Null if the game has no accounts.</param>
    public static void Init(IAccountProvider? provider) => _provider = provider;

    public static async Task<PlayerCredentials> Login()
    {
        var provider = _provider ?? throw new NotSupportedException("This game has no accounts.");
        var credentials = await provider.SignIn(PlayerAccount.Apple, permissions: []) ?? throw new OperationCanceledException();
        return credentials.Account == PlayerAccount.Apple ? credentials : throw new InvalidOperationException("Wrong credential type");
    }
}
