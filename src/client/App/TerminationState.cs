using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.Platform.Execution;

namespace Game.App;

/// <summary>The final state: a message tells the player why, and the game can only be closed.</summary>
/// <param name="content">Creates the content of the message.</param>
public sealed class TerminationState(World world, Func<MessageBox.Content> content) : IStateFactory<IState>
{
    public Task<IState> Enter()
    {
        MessageBox.Instantiate(world, content());
        return States.Simple;
    }
}
