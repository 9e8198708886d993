namespace Game.Integrations.Notifications;

/// <summary>A text that is shown on the desktop at a certain time.</summary>
public sealed class GameNotification
{
    /// <summary>Assigned by the platform when it schedules a notification that has no id yet.</summary>
    public int? Id { get; set; }
    public string Title { get; set; } = "";
    public string Body { get; set; } = "";
    public string Subtitle { get; set; } = "";

    /// <summary>The name of the notification's channel.</summary>
    public string Group { get; set; } = "";
    public int? BadgeNumber { get; set; }

    /// <summary>When the notification is due, in local time.</summary>
    public DateTime DeliveryTime { get; set; }
    public bool Scheduled { get; internal set; }
}

/// <param name="Order">Of two notifications that are due at the same moment, only the one with the lower order is sent.</param>
/// <param name="Name">The name of the notification in usage events.</param>
public sealed record PendingNotification(int Order, string Name, GameNotification Notification);

/// <summary>Delivers notifications on one kind of machine.</summary>
public interface IGameNotificationsPlatform : IDisposable
{
    event Action<GameNotification>? NotificationReceived;

    void ScheduleNotification(GameNotification notification);
    void CancelNotification(int id);
    void DismissNotification(int id);
    void CancelAllScheduledNotifications();
    void DismissAllDisplayedNotifications();
    void OnForeground();
    void OnBackground();
}
