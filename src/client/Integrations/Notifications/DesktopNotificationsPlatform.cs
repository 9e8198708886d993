using Moxa.Engine;
using Util;

namespace Game.Integrations.Notifications;

/// <summary>
/// Schedules notifications inside the game, because a desktop doesn't do so for a program. A notification is only shown if the game is
/// minimised when the notification is due, and never after the game has ended.
/// </summary>
public sealed class DesktopNotificationsPlatform(World world) : IGameNotificationsPlatform
{
    private readonly Dictionary<int, IDisposable> _scheduled = [];
    private readonly Dictionary<int, IDisposable> _displayed = [];
    private int _lastId;
    private bool _isInBackground;

    /// <summary>Raised when the player clicks on a notification to return to the game.</summary>
    public event Action<GameNotification>? NotificationReceived;

    public void ScheduleNotification(GameNotification notification)
    {
        var id = notification.Id ??= ++_lastId;
        CancelNotification(id);
        var due = new DateTimeOffset(notification.DeliveryTime, world.Clock.LocalTimeZone.GetUtcOffset(notification.DeliveryTime));
        var delay = TimeSpan.FromTicks(Math.Max(0, (due - world.Clock.GetUtcNow()).Ticks));
        _scheduled[id] = world.Clock.CreateTimer(_ => Deliver(id, notification), null, delay, Timeout.InfiniteTimeSpan);
        notification.Scheduled = true;
    }

    public void CancelNotification(int id) => End(_scheduled, id);
    public void DismissNotification(int id) => End(_displayed, id);
    public void CancelAllScheduledNotifications() => EndAll(_scheduled);
    public void DismissAllDisplayedNotifications() => EndAll(_displayed);
    public void OnForeground() => _isInBackground = false;
    public void OnBackground() => _isInBackground = true;

    public void Dispose()
    {
        CancelAllScheduledNotifications();
        DismissAllDisplayedNotifications();
    }

    private static void End(Dictionary<int, IDisposable> all, int id)
    {
        if (all.Remove(id, out var ended)) ended.Dispose();
    }

    private static void EndAll(Dictionary<int, IDisposable> all)
    {
        foreach (var id in all.Keys.ToList()) End(all, id);
    }

    private void Deliver(int id, GameNotification notification)
    {
        CancelNotification(id);
        if (!_isInBackground) return;
        var shown = world.Application.Notify(notification.Title, notification.Body, () => world.Queue.Post(() => Answer(id, notification)));
        if (shown is not null) _displayed[id] = shown;
    }

    private void Answer(int id, GameNotification notification)
    {
        if (!_displayed.ContainsKey(id)) return;        // A second click, or a click on a notification that was just removed.
        DismissNotification(id);
        NotificationReceived.TryInvoke(notification);
        world.Application.ShowWindow();
    }
}
