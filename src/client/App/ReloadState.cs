using Game.UI.Dialogs;
using Game.Utility;
using Moxa.Engine;
using Shared.Platform.Execution;
using Shared.Platform.Logger;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>Restarts the client from its first scene. After an error a message comes first, and a click on it restarts.</summary>
/// <param name="reason">What went wrong, if anything.</param>
public sealed class ReloadState(World world, Exception? reason) : IStateFactory<IState>
{
    public Task<IState> Enter()
    {
        if (reason is null) Reload();
        else
        {
            try { reason.ShowError(world, Explain(reason)); }
            catch (Exception e) { Log.Error(e); }
        }
        return States.Simple;
    }

    private MessageBox.Content Explain(Exception problem)
    {
        if (!ServiceException.IsConnectionProblem(problem)) return MessageBox.GetDefaultContent(Reload);
        return Bootstrap.Server is KnownServer { LacksDisk: true } ? MessageBox.GetDiskContent(world) : MessageBox.GetSyncContent(Reload);
    }

    private void Reload() => Bootstrap.Start(world);
}
