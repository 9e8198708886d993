using Game.Analytics;
using Game.Localization;
using Game.Managers;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.Integrations.Notifications;

/// <summary>When the player minimises the game, schedules the notifications that fit the state of the town.</summary>
public sealed class NotificationsManager(GameManager game) : ManagerBase
{
    /// <summary>Minutes until the player is reminded of a quest whose reward is waiting.</summary>
    private const double CompleteTime = 30;

    /// <summary>
    /// When the game was minimised. All notifications are timed from this same moment: of two that are due together, the less important one
    /// is only dropped if their times are exactly equal.
    /// </summary>
    private DateTime _pauseTime;

    public enum Channel { BaseChannel, RewardChannel, ResourcesChannel, RetentionChannel }

    /// <summary>In order of importance, the most important first.</summary>
    public enum NotificationType
    {
        BuildingConstruction, DungeonEnergyRestoration, ThEnergyRestoration, Storage, BuildingUpgrade, Quest, OneDay, ThreeDays, OneWeek,
    }

    public GameNotificationsManager GameNotifications { get; } = new(
        new DesktopNotificationsPlatform(game.World),
        new DefaultSerializer(Path.Combine(game.World.Application.DataFolder, GameNotificationsManager.DefaultFilename)));

    private GameAreaState Area => game.Context.Player.GameArea;
    private DateTime Now => game.World.Clock.GetLocalNow().DateTime;

    protected override void OnInitialize()
    {
        GameNotifications.Initialize();
        GameNotifications.LocalNotificationDelivered += delivered => AnalyticsTracker.TrackNotificationAccept(delivered.Name);
    }

    protected override void OnRelease() => GameNotifications.OnRelease();

    protected override void OnPause(bool hasPause)
    {
        if (!hasPause) GameNotifications.ApplyFocus(true);
        CancelAllNotifications();
        if (!hasPause) return;
        SendNotifications();
        GameNotifications.ApplyFocus(false);
    }

    private void CancelAllNotifications()
    {
        foreach (var pending in GameNotifications.PendingNotifications)
            if (pending.Notification.DeliveryTime is { } due && due < Now) AnalyticsTracker.TrackNotificationSend(pending.Name, due);
        GameNotifications.DismissAllNotifications();
        GameNotifications.CancelAllNotifications();
    }

    private void SendNotifications()
    {
        if (!game.Context.LocalState.AllowPushNotifications) return;
        _pauseTime = Now;
        BuildingNotification(NotificationType.BuildingConstruction, state => state.IsUnderInitialConstruction);
        BuildingNotification(NotificationType.BuildingUpgrade, state => state.IsUnderUpgrade);
        if (Area.Quests.Any(quest => quest.IsCompleted)) CreateNotification(NotificationType.Quest, TimeSpan.FromMinutes(CompleteTime));
        ThEnergyNotification();
        DungeonEnergyNotification();
        foreach (var item in (Item[])[Area.Config.CoinItem, Area.Config.FoodItem, Area.Config.MaterialsItem]) StorageNotification(item);
        CreateNotification(NotificationType.OneDay, TimeSpan.FromDays(1));
        CreateNotification(NotificationType.ThreeDays, TimeSpan.FromDays(3));
        CreateNotification(NotificationType.OneWeek, TimeSpan.FromDays(7));
        GameNotifications.ScheduleAllNotifications();
    }

    private void BuildingNotification(NotificationType type, Func<BuildingState, bool> isMeant)
    {
        if (Area.Buildings.Where(building => isMeant(building.State)).MinBy(building => building.State.Timer.RemainingTime) is { } first)
            CreateNotification(type, first.State.Timer.RemainingTime, first.Item);
    }

    /// <summary>Creates the notification for the moment when enough cats for a whole team have rested.</summary>
    private void ThEnergyNotification()
    {
        var rests = Area.Cats.Select(cat => cat.Energy.RestorationRemainTime).Order().Take(Area.TreasureHunting.WaveConfig.GroupSize);
        CreateNotification(NotificationType.ThEnergyRestoration, rests.LastOrDefault());
    }

    private void DungeonEnergyNotification()
    {
        if (!Area.IsDungeonAvailable) return;
        CreateNotification(NotificationType.DungeonEnergyRestoration, Area.ThDungeon!.NextRechargeRemainingTime);
    }

    private void StorageNotification(Item item)
    {
        var incomePerHour = Area.Buildings.Extractions
            .Where(building => building.Item.ResourceItem == item)
            .Sum(building => building.GetSpecialization<SpecializationExtraction>()?.IncomePerHour ?? 0);
        if (incomePerHour < 1) return;
        var hours = (double)(Area.Inventory.GetLimit(item) - Area.Inventory.GetItemAmount(item).Amount) / incomePerHour;
        // An item without a storage limit never fills its storage, so it needs no notification.
        if (hours < (DateTime.MaxValue - _pauseTime).TotalHours / 2)
            CreateNotification(NotificationType.Storage, TimeSpan.FromHours(hours), item);
    }

    private void CreateNotification(NotificationType type, TimeSpan delay, Item? subject = null)
    {
        if (delay <= TimeSpan.Zero) return;
        var title = subject is null ? null : LocalizationManager.Instance.Get(subject.TitleID.Key);
        GameNotifications.CreateNotification(NotificationInfo.Of(type).Create(_pauseTime + delay, title));
    }
}
