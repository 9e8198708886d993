using Shared.Platform.Logger;
using Util;

namespace Game.Integrations.Notifications;

/// <summary>Manages the notifications that aren't due yet: keeps them in a file, and passes them to the platform.</summary>
public sealed class GameNotificationsManager(IGameNotificationsPlatform platform, IPendingNotificationsSerializer serializer)
{
    public const string DefaultFilename = "notifications-v1.bin";

    private readonly List<PendingNotification> _pending = [];
    private bool _isInForeground = true;

    /// <summary>Raised when the player has returned to the game by a click on a notification.</summary>
    public event Action<PendingNotification>? LocalNotificationDelivered;

    public bool Initialized { get; private set; }
    public IReadOnlyList<PendingNotification> PendingNotifications => _pending;

    private IGameNotificationsPlatform Platform =>
        Initialized ? platform : throw new InvalidOperationException("Must call Initialize() first.");

    public void Initialize()
    {
        if (Initialized) throw new InvalidOperationException("NotificationsManager already initialized.");
        Initialized = true;
        platform.NotificationReceived += OnNotificationReceived;
        platform.OnForeground();
    }

    public void OnRelease()
    {
        platform.NotificationReceived -= OnNotificationReceived;
        platform.Dispose();
        _isInForeground = false;
    }

    /// <summary>Writes the notifications to the file when the game goes to the background, and reads them when it comes back.</summary>
    public void ApplyFocus(bool hasFocus)
    {
        if (!Initialized || hasFocus == _isInForeground) return;
        _isInForeground = hasFocus;
        if (hasFocus) platform.OnForeground();
        else platform.OnBackground();
        try
        {
            if (!hasFocus) serializer.Serialize(_pending);
            else if (serializer.Deserialize() is { } stored)
            {
                _pending.Clear();
                _pending.AddRange(stored);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            Log.Error(e);       // The game goes on with the list in memory.
        }
    }

    /// <summary>Adds a notification without scheduling it. If two are due at the same moment, only the more important one stays.</summary>
    public void CreateNotification(PendingNotification added)
    {
        _ = Platform;
        if (_pending.Find(other => other.Notification.DeliveryTime == added.Notification.DeliveryTime) is { } rival)
        {
            if (rival.Order <= added.Order) return;
            _pending.Remove(rival);
        }
        _pending.Add(added);
    }

    public void ScheduleNotification(PendingNotification pending) => Platform.ScheduleNotification(pending.Notification);
    public void ScheduleAllNotifications() => _pending.ForEach(ScheduleNotification);
    public void CancelNotification(int id) => Platform.CancelNotification(id);
    public void DismissNotification(int id) => Platform.DismissNotification(id);
    public void DismissAllNotifications() => Platform.DismissAllDisplayedNotifications();

    public void CancelAllNotifications()
    {
        Platform.CancelAllScheduledNotifications();
        _pending.Clear();
    }

    private void OnNotificationReceived(GameNotification notification)
    {
        if (_pending.Find(pending => pending.Notification.Id == notification.Id) is { } delivered)
            LocalNotificationDelivered.TryInvoke(delivered);
    }
}
