using Shared.App.Features.Game.Model.Rpc.Admin;
using Shared.Game.Commands;

namespace Shared.App.Features.Game;

/// <summary>The tools for people who run a server.</summary>
public interface IGameAdminFeature
{
    Task<AdminPlayerProfile> GetPlayerState(string playerId);

    /// <summary>Puts a command into the player's inbox.</summary>
    Task SendCommand(string playerId, Command command);
}
