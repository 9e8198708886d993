using System.Globalization;
using Game.Localization;
using static Game.Integrations.Notifications.NotificationsManager;

namespace Game.Integrations.Notifications;

/// <summary>What all notifications of one type have in common.</summary>
/// <param name="TextNumber">The number at the end of the text keys for the title and the body.</param>
public sealed record NotificationInfo(NotificationType Type, string Name, Channel Channel, int TextNumber)
{
    private const int FirstHour = 10, LastHour = 22;

    public static NotificationInfo Of(NotificationType type) => type switch
    {
        NotificationType.BuildingConstruction => new(type, "complete_building", Channel.BaseChannel, 2),
        NotificationType.DungeonEnergyRestoration => new(type, "dungeon_energy_restored", Channel.BaseChannel, 8),
        NotificationType.ThEnergyRestoration => new(type, "energy_restored", Channel.BaseChannel, 11),
        NotificationType.Storage => new(type, "resource_storage_full", Channel.ResourcesChannel, 12),
        NotificationType.BuildingUpgrade => new(type, "complete_upgrade", Channel.BaseChannel, 3),
        NotificationType.Quest => new(type, "complete_quest", Channel.RewardChannel, 4),
        NotificationType.OneDay => new(type, "inactive_1_day", Channel.RetentionChannel, 8),
        NotificationType.ThreeDays => new(type, "inactive_3_day", Channel.RetentionChannel, 9),
        NotificationType.OneWeek => new(type, "inactive_7_day", Channel.RetentionChannel, 10),
        _ => throw new ArgumentOutOfRangeException(nameof(type)),
    };

    /// <summary>Moves a time at night to the next morning between ten and eleven: the hour becomes ten, and the minutes stay.</summary>
    public static DateTime AvoidQuietHours(DateTime time) => time.Hour switch
    {
        > LastHour => time.AddHours(24 + FirstHour - time.Hour),
        < FirstHour => time.AddHours(FirstHour - time.Hour),
        _ => time,
    };

    /// <param name="subject">The name to insert into the body; null if the body has no placeholder.</param>
    public PendingNotification Create(DateTime due, string? subject)
    {
        var texts = LocalizationManager.Instance;
        var body = texts.Get("ui.notice.text.push_body_" + TextNumber);
        return new((int)Type, Name, new()
        {
            Title = texts.Get("ui.notice.text.push_title_" + TextNumber),
            Body = subject is null ? body : string.Format(CultureInfo.InvariantCulture, body, subject),
            Group = Channel.ToString(),
            DeliveryTime = AvoidQuietHours(due),
        });
    }
}
