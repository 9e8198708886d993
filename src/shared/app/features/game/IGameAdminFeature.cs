using Shared.App.Features.Game.Model.Rpc.Admin;
using Shared.Game.Commands;

namespace Shared.App.Features.Game;

/// <summary>What those who run a server can do for a player.</summary>
public interface IGameAdminFeature
{
    Task<AdminPlayerProfile> GetPlayerState(string playerId);

    /// <summary>Puts a command into the player's inbox.</summary>
    Task SendCommand(string playerId, Command command);
}
