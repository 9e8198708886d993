using Game.App;
using Game.Protobuf;
using Shared.App;
using Shared.Player;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>Checks that the device and the server have the same game, except for the time, which the server doesn't get.</summary>
    public void CheckBothSidesAgree()
    {
        using var another = ConnectAnotherDevice();
        var (game, saved) = (Game.Context, Load(another));
        saved.Player.GameArea.CurrentTime = game.Player.GameArea.CurrentTime;
        Assert.Equal(ProtoSerializer.Instance.SerializeAsJson(game.Player), ProtoSerializer.Instance.SerializeAsJson(saved.Player));
    }

    public AppClientEnvironment ConnectAnotherDevice() =>
        new(new KnownServer(Task.FromResult(_server.EndPoint)), null!, null!, new Version(1, 0), TimeProvider.System);

    public PlayerContext Load(AppClientEnvironment device)
    {
        var state = device.GetGameFeature(Bootstrap.App!.LocalProgress).FetchState();
        Until(() => state.IsCompleted);
        return new(Game.Context.Models, state.Result.Blob, null, default);
    }
}
