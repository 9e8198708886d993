using System.Data.Common;
using System.Net;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>A server with a known address: on this machine, in a test, or named by the player.</summary>
/// <param name="endPoint">The address. Connecting waits until it is known.</param>
public sealed class KnownServer(Task<EndPoint> endPoint) : IServiceConfig
{
    /// <summary>
    /// A new policy for each run of the client: at the end of a run the connection disposes of its policy, which then allows no more
    /// attempts.
    /// </summary>
    public IEnumerator<int> ReconnectPolicy => AppConfig.CreateReconnectPolicy();

    /// <summary>Whether the server inside the game failed to start because the disk is full or can't be written to.</summary>
    public bool LacksDisk => endPoint.Exception?.GetBaseException() is IOException or UnauthorizedAccessException or DbException;

    public Task<EndPoint> DiscoverEndpoint() => endPoint;
}
