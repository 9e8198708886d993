using Shared.App.Model;
using Shared.App.Model.Rpc;
using Shared.Platform.Service;

namespace Shared.App.Features.Player;

/// <summary>Links games to accounts. Each method returns the id of the account's game.</summary>
public interface IPlayerFeature
{
    /// <summary>Replaces the current game with the account's.</summary>
    Task<string> ReplaceWith(PlayerCredentials actual);

    /// <summary>Links the current game to the account, in place of the account's own game.</summary>
    Task<string> MoveTo(PlayerCredentials obsolete);
}

public sealed class PlayerFeatureClient(IServiceMethod service) : IPlayerFeature
{
    public Task<string> ReplaceWith(PlayerCredentials actual) => service.Call<ReplaceWithCall, string>(new ReplaceWithCall(actual));
    public Task<string> MoveTo(PlayerCredentials obsolete) => service.Call<MoveToCall, string>(new MoveToCall(obsolete));
}
