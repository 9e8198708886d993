/*
 * Stores the pending notifications as a flat binary file and rebuilds them from it. The layout has
 * no field names, so the writer and the reader must handle the same fields in the same order and
 * with the same types. Errors from the file pass through to the caller.
 */
namespace Game.Integrations.Notifications;

public interface IPendingNotificationsSerializer
{
    void Serialize(IReadOnlyList<PendingNotification> notifications);

    /// <returns>Null if no list was ever written.</returns>
    List<PendingNotification>? Deserialize();
}

/// <summary>Keeps the pending notifications in a file.</summary>
public sealed class DefaultSerializer(string path) : IPendingNotificationsSerializer
{
    private const byte Version = 0;

    public void Serialize(IReadOnlyList<PendingNotification> notifications)
    {
        // File.Create empties an existing file, so the new list replaces the old one. An empty
        // list leaves a count of 0, which reads back as an empty list, not as null.
        using var file = new BinaryWriter(File.Create(path));
        file.Write(Version);
        file.Write(notifications.Count);
        foreach (var (order, name, notification) in notifications)
        {
            file.Write(order);
            file.Write(name);
            WriteOptional(file, notification.Id);
            file.Write(notification.Title);
            file.Write(notification.Body);
            file.Write(notification.Subtitle);
            file.Write(notification.Group);
            WriteOptional(file, notification.BadgeNumber);
            // Ticks carry no DateTimeKind, so the time comes back as Unspecified. Scheduled isn't
            // stored and is false after reading.
            file.Write(notification.DeliveryTime.Ticks);
        }
    }

    public List<PendingNotification>? Deserialize()
    {
        if (!File.Exists(path)) return null;
        using var file = new BinaryReader(File.OpenRead(path));
        _ = file.ReadByte();        // Skip the version, because there is only one.
        var notifications = new List<PendingNotification>();
        // Initializers run in the order they are written, so reordering them would misread the
        // file.
        for (var left = file.ReadInt32(); left > 0; left--)
            notifications.Add(new(file.ReadInt32(), file.ReadString(), new()
            {
                Id = ReadOptional(file),
                Title = file.ReadString(),
                Body = file.ReadString(),
                Subtitle = file.ReadString(),
                Group = file.ReadString(),
                BadgeNumber = ReadOptional(file),
                DeliveryTime = new(file.ReadInt64()),
            }));
        return notifications;
    }

    /// <summary>
    /// A flag byte comes first: null takes one byte, 7 takes five.
    /// </summary>
    private static void WriteOptional(BinaryWriter file, int? number)
    {
        file.Write(number.HasValue);
        if (number is { } value) file.Write(value);
    }

    private static int? ReadOptional(BinaryReader file) => file.ReadBoolean() ? file.ReadInt32() : null;
}
