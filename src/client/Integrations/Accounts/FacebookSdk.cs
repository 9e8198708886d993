using Shared.App.Model;

namespace Game.Integrations.Accounts;

/// <summary>Signs in to accounts of the kind <see cref="PlayerAccount.Facebook"/>.</summary>
public static class FacebookSdk
{
    private static IAccountProvider? _provider;
    private static Task _initialization = Task.CompletedTask;

    public static IReadOnlyList<string> Permissions { get; } = ["public_profile", "email"];

    /// <param name="provider">Null if the game has no accounts.</param>
    public static void Init(IAccountProvider? provider)
    {
        if (provider == _provider) return;
        _provider = provider;
        _initialization = provider is null ? Task.CompletedTask : CompleteInit(provider);
    }

    /// <returns>The task is cancelled when the player gives up.</returns>
    public static async Task<PlayerCredentials> Login()
    {
        var provider = _provider ?? throw new NotSupportedException("This game has no accounts.");
        if (provider.SignedIn is { } known) return known;
        await InitializationEnd();
        return await provider.SignIn(PlayerAccount.Facebook, Permissions) ?? throw new OperationCanceledException();
    }

    public static async void LogEvent(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        await InitializationEnd();
        _provider?.LogEvent(name, parameters);
    }

    private static async Task CompleteInit(IAccountProvider provider)
    {
        if (!await provider.Initialize()) throw new InvalidOperationException("Unable to initialize Facebook SDK");
    }

    /// <summary>Waits until the provider's initialization has ended. Ignores a failure, because the provider is used anyway.</summary>
    private static Task<Task> InitializationEnd() => Task.WhenAny(_initialization);
}
