using System.Globalization;
using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.Platform.Logger;
using Util;

namespace Game.Integrations;

/// <summary>Where players ask for help. There is no support service for the desktop, and the player is told so.</summary>
public sealed class SupportDesk : Component
{
    private static SupportDesk? _instance;

    public event Action<int>? UnreadMessagesChanged;

    public static SupportDesk? Instance
    {
        get
        {
            if (_instance is null) Log.Error("SupportDesk: instance not specified!");
            return _instance;
        }
    }

    public int UnreadMessages
    {
        get;
        set
        {
            field = value;
            UnreadMessagesChanged.TryInvoke(value);
        }
    }

    /// <summary>Creates the only instance, which stays through all reloads of the client.</summary>
    public static void Install(World world)
    {
        if (_instance?.World != world) world.Scenes.Keep(world.Create(nameof(SupportDesk)).Add<SupportDesk>().Object);
    }

    public void OpenConversation() => TellNotAvailable();
    public void OpenFaq() => TellNotAvailable();

    /// <summary>Called by a support service with the number of unread messages. A text that isn't a number is ignored.</summary>
    public void DidReceiveUnreadMessagesCount(string count)
    {
        if (int.TryParse(count, CultureInfo.InvariantCulture, out var unread)) UnreadMessages = unread;
    }

    protected override void OnCreated() => (_instance, Enabled) = (this, false);

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }

    private void TellNotAvailable()
    {
        Log.Debug<SupportDesk>("Conversation not available on this platform");
        MessageBox.ShowNotice(World, "set.support.header", "set.support.none");
    }
}
