using Shared.Game.Commands;
using Shared.Player;

namespace Moxa.Server;

/// <summary>All that a server keeps of one player.</summary>
/// <param name="Inbox">
/// Commands sent to the player, such as gifts. Each has a <see cref="Command.Sign"/>, and stays until the player has run it.
/// </param>
/// <param name="Tokens">One token for each action that may happen only once. The value is true when the action has happened.</param>
/// <param name="LastCommand">Describes the last command that ran, to tell it from others with the same number. Null if unknown.</param>
/// <param name="Ahead">
/// How far the town's clock is ahead of the machine's clock, because the machine's clock was set back. Without this value, the
/// town would stand still while its player is away, until the machine's clock has caught up.
/// </param>
internal sealed record PlayerRecord(
    string Id, SavedBlob Game, List<CommandPack> Inbox, Dictionary<string, bool> Tokens,
    string? LastCommand = null, TimeSpan Ahead = default);

/// <summary>A player who hasn't sent a command yet. The game isn't stored: anybody can request any number of games and play none.</summary>
/// <param name="Start">The game is created from this again: the same moment and design data always give the same game.</param>
internal sealed record Newcomer(string Id, DateTime Start, string Design);
