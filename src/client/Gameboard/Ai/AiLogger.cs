/*
 * Forwards exceptions from the AI actions to the shared log.
 */
using Shared.Platform.Logger;

namespace Game.Gameboard.Ai;

internal static class AiLogger
{
    public static void Error(Exception exception) => Log.Error(exception);
}
