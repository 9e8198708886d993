using Game.Managers;
using Game.UI.Dialogs;

namespace Moxa.Content.Pictures.Samples;

internal static class ServerMessageSamples
{
    [Sample<ServerMessagePopup>]
    private static Task SoftUpdate()
    {
        GameManager.Instance.ShowSoftUpdatePopup();
        return Task.CompletedTask;
    }
}
