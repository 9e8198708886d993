using Game.Managers;
using Util;

namespace Game.App;

public delegate void ErrorHandler(GameManager gameManager);

/// <summary>An error that knows what the game shall do about it. The game manager sees to one such error a frame.</summary>
public class GameException : Exception
{
    public GameException(string message) : base(message) { }
    public GameException(string message, Exception? innerException) : base(message, innerException) { }
    public GameException(string message, ErrorInfo? innerError) : base(innerError is null ? message : $"{message} {innerError}", innerError?.Exception) { }

    public ErrorHandler? Handler { get; private set; }

    public GameException SetHandler(ErrorHandler handler)
    {
        Handler = handler;
        return this;
    }
}
