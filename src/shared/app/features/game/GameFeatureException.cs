namespace Shared.App.Features.Game;

public static class GameFeatureException
{
    /// <summary>The design data couldn't be downloaded from this address.</summary>
    public sealed class UnableToLoadResource(string url) : Exception(url);

    public sealed class ExecutionException(Exception failure) : Exception(failure.ToString());
}

/// <summary>There is no game for this player, neither on the device nor on the server.</summary>
public sealed class InvalidGameState : Exception;
