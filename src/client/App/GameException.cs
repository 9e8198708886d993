using Game.Managers;
using Shared.App.Model;
using Util;

namespace Game.App;

public delegate void ErrorHandler(GameManager gameManager);

/// <summary>An error with a handler of its own. The game manager runs one such handler per frame.</summary>
public class GameException : Exception
{
    public GameException(string message) : base(message) { }
    public GameException(string message, Exception? innerException) : base(message, innerException) { }
    public GameException(string message,
        ErrorInfo? innerError) : base(innerError is null ? message : $"{message} {innerError}", innerError?.Exception) { }

    public ErrorHandler? Handler { get; private set; }

    public GameException SetHandler(ErrorHandler handler)
    {
        Handler = handler;
        return this;
    }
}

/// <summary>An error that ends a player's game, with the details for finding its cause.</summary>
public sealed class FatalException(Version version, PlayerProgress progress, Exception reason)
    : Exception($"Fatal exception: user - {progress.PlayerId} version - {version}", reason);
