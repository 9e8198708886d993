using Tmds.DBus.Protocol;

namespace Moxa.Desktop;

/// <summary>A few words among the notifications of a Linux desktop. Where nobody listens on the session bus, nothing happens.</summary>
internal sealed class DesktopNotification(string? bus, string title, string body) : IDisposable
{
    private const string Service = "org.freedesktop.Notifications", Path = "/org/freedesktop/Notifications";
    private const int DefaultTimeout = -1;

    /// <summary>The number that the desktop gave it; none when it isn't shown.</summary>
    public Task<uint?> Shown { get; } = Call(bus, connection =>
        connection.CallMethodAsync(Notify(connection, title, body), static (reply, _) => reply.GetBodyReader().ReadUInt32()));

    public void Dispose() => _ = Close();

    private async Task Close()
    {
        if (await Shown.ConfigureAwait(false) is not { } id) return;
        await Call(bus, async connection =>
        {
            await connection.CallMethodAsync(CloseNotification(connection, id)).ConfigureAwait(false);
            return id;
        }).ConfigureAwait(false);
    }

    private static Task<uint?> Call(string? bus, Func<DBusConnection, Task<uint>> call) => Task.Run<uint?>(async () =>
    {
        if (string.IsNullOrEmpty(bus)) return null;
        try
        {
            using var connection = new DBusConnection(bus);
            await connection.ConnectAsync().ConfigureAwait(false);
            return await call(connection).ConfigureAwait(false);
        }
        catch (Exception) { return null; }      // No bus, no service or no answer: the player can do without.
    });

    private static MessageBuffer Notify(DBusConnection connection, string title, string body)
    {
        using var writer = connection.GetMessageWriter();
        writer.WriteMethodCallHeader(Service, Path, Service, "Notify", "susssasa{sv}i");
        writer.WriteString("Moxa");
        writer.WriteUInt32(0);                  // It replaces no other.
        writer.WriteString("");                 // Icon.
        writer.WriteString(title);
        writer.WriteString(body);
        writer.WriteArray(Array.Empty<string>());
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
