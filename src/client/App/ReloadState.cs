using Moxa.Engine;
using Shared.Platform.Execution;

namespace Game.App;

/// <summary>Starts the client anew from its first scene.</summary>
/// <param name="reason">What went wrong, if anything.</param>
public sealed class ReloadState(World world, Exception? reason) : IStateFactory<IState>
{
    public Task<IState> Enter()
    {
        if (reason is null) Reload(world);
        return States.Simple;
    }

    public static void Reload(World world) => world.Scenes.Load(MainState.BootstrapScene);
}
