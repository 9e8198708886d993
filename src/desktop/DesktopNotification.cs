using Tmds.DBus.Protocol;

namespace Moxa.Desktop;

/// <summary>A notification on a Linux desktop. Without a notification service on the session bus, nothing happens.</summary>
internal sealed class DesktopNotification : IDisposable
{
    private const string Service = "org.freedesktop.Notifications", Path = "/org/freedesktop/Notifications";
    private const int DefaultTimeout = -1;

    /// <summary>
    /// The key and the label of the action for a click on the notification itself. Some desktops show a button with the label instead.
    /// </summary>
    private static readonly string[] _actions = ["default", "Moxa"];

    /// <summary>
    /// The connection stays open as long as the notification is shown: some desktops remove a notification when its sender leaves the bus.
    /// </summary>
    private DBusConnection? _connection;

    public DesktopNotification(string? bus, string title, string body, Action clicked) =>
        Shown = Task.Run(() => Show(bus, title, body, clicked));

    /// <summary>The id that the desktop gave the notification; null when it isn't shown.</summary>
    public Task<uint?> Shown { get; }

    public void Dispose() => _ = Close();

    private async Task<uint?> Show(string? bus, string title, string body, Action clicked)
    {
        if (string.IsNullOrEmpty(bus)) return null;
        try
        {
            _connection = new DBusConnection(bus);
            await _connection.ConnectAsync();
            var call = Notify(_connection, title, body);
            var id = await _connection.CallMethodAsync(call, static (reply, _) => reply.GetBodyReader().ReadUInt32());
            await _connection.WatchSignalAsync(Service, Path, Service, "ActionInvoked", static (signal, _) => signal.GetBodyReader().ReadUInt32(),
                (Notification<uint> answered) => { if (answered.Value == id) clicked(); }, ObserverFlags.None, emitOnCapturedContext: false);
            return id;
        }
        catch (Exception) { return null; }      // No bus, no service or no answer: then there is no notification.
    }

    private async Task Close()
    {
        var id = await Shown.ConfigureAwait(false);
        using var connection = _connection;
        if (id is null) return;
        var closing = Task.Run(() => connection!.CallMethodAsync(CloseNotification(connection, id.Value)));
        // The notification may be gone already.
        await closing.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
    }

    private static MessageBuffer Notify(DBusConnection connection, string title, string body)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Path, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Moxa");
        writer.WriteUInt32(0);                  // The id of a notification to replace: none.
        writer.WriteString(GameWindow.IconFile is { } icon ? new Uri(icon).AbsoluteUri : "");
        writer.WriteString(title);
        writer.WriteString(body);
        writer.WriteArray(_actions);
        writer.WriteDictionary(new Dictionary<string, VariantValue>());
        writer.WriteInt32(DefaultTimeout);
        return writer.CreateMessage();
    }

    private static MessageBuffer CloseNotification(DBusConnection connection, uint id)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Path, Service, "CloseNotification", "u");
        writer.WriteUInt32(id);
        return writer.CreateMessage();
    }
}
