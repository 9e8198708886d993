using Shared.Game.Commands;
using Shared.Player;

namespace Moxa.Server;

/// <summary>All that a server keeps of one player.</summary>
/// <param name="Inbox">Gifts and the like. Each has a sign and stays until the player has run it.</param>
/// <param name="Tokens">Each stands for something that may happen once, and tells whether it has.</param>
/// <param name="LastCommand">Tells the last command that ran from any other with its number; none if nobody has noted it.</param>
/// <param name="Ahead">
/// How far the town's clock is ahead of the machine's, which has been set back. Without this the town would stand still while its player
/// is away, until the machine's clock has caught up.
/// </param>
internal sealed record PlayerRecord(
    string Id, SavedBlob Game, List<CommandPack> Inbox, Dictionary<string, bool> Tokens,
    string? LastCommand = null, TimeSpan Ahead = default);

/// <summary>A player who has sent no command yet. The game isn't stored: strangers ask for as many as they like, and play none.</summary>
/// <param name="Start">Begun at the same moment with the same design data, each game is the same.</param>
internal sealed record Newcomer(string Id, DateTime Start, string Design);
