using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.Platform.Execution;

namespace Game.App;

/// <summary>The final state: the player reads why, and can only close the game.</summary>
/// <param name="content">Makes what there is to read.</param>
public sealed class TerminationState(World world, Func<MessageBox.Content> content) : IStateFactory<IState>
{
    public Task<IState> Enter()
    {
        MessageBox.Instantiate(world, content());
        return States.Simple;
    }
}
