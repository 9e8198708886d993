using Game.App;
using Game.UI;
using Moxa.Engine;
using Orvanta.EventTracker.Attributes;
using Orvanta.EventTracker.Impl.ConfluentRest;
using Orvanta.EventTracker.Impl.JsonFile;
using Orvanta.EventTracker.Tracker;
using Shared.Platform.Logger;

namespace Game.Analytics;

/// <summary>
/// Tracks the game's usage events: sets up the event tracker, and reports when sessions begin and end. Events leave the machine only if
/// <see cref="AppConfig.OriginHost"/> is set and the player has agreed.
/// </summary>
public static partial class AnalyticsTracker
{
    public const string StorageKey = "EventContextState";

    private static readonly TimeSpan _contextInvalidationDelay = TimeSpan.FromSeconds(30);

    /// <summary>Callbacks that undo what <see cref="Init"/> and <see cref="Listen"/> have set up.</summary>
    private static readonly List<Action> _endings = [];

    /// <summary>Null until the application has started.</summary>
    public static AnalyticsContext? Context { get; private set; }

    public static void TrackApplicationStart(World world)
    {
        if (Context?.World != world)
        {
            // This is another run of the game in the same process, as in tests.
            Destroy();
            Context = null;
            Context = new(world);
            EventTracker.Clear();
        }
        Track("application_start");
    }

    public static void Init()
    {
        if (Context is not { } context) return;
        Destroy();
        try
        {
            context.State.LastScreen = "";
            Ignore(Install(context).Init());
            Popup.OpenEvent += TrackScreenOpen;
            _endings.Add(() => Popup.OpenEvent -= TrackScreenOpen);
            WhenBuilt(TrackSessionEnd(context), () => TrackSessionStart(context));
            InvalidateContext(context);
            var loop = context.World.Clock.CreateTimer(_ => InvalidateContext(context),
                null, _contextInvalidationDelay, _contextInvalidationDelay);
            _endings.Add(loop.Dispose);
        }
        catch (Exception e) { Log.Error(e); }
    }

    /// <summary>Undoes <see cref="Init"/>. Until Init is called again, events are only kept in memory.</summary>
    public static void Destroy()
    {
        Ignore(EventTracker.Initializer.Reset());
        foreach (var end in _endings) end();
        _endings.Clear();
    }

    private static EventTrackerInitializer Install(AnalyticsContext context) => EventTracker.Initializer
        .InstallContext(context.Default)
        .InstallContext(AnalyticsContext.DeviceKey, context.Device())
        .InstallContext(AnalyticsContext.PlayerKey, context.Player())
        .InstallContext(AnalyticsContext.AdvertisementKey, context.Advertising)
        .InstallContext(AnalyticsContext.SessionKey, context.Session)
        .InstallContext(AnalyticsContext.GameKey, AnalyticsContext.Game)
        .InstallScheduler(TaskScheduler.FromCurrentSynchronizationContext())
        .InstallBuffer(new JsonFileBufferOptions(AppConfig.EventLogFile(context.World.Application), LogBadLines))
        .InstallRemote(
            new ConfluentRestRemoteOptions(AppConfig.OriginTopic, AppConfig.OriginAuthHeader, null, AppConfig.OriginHost, secure: true));

    private static void LogBadLines(int count) => Log.Debug<AnalyticsContext>($"{count} lines of the event file were no events.");

    /// <summary>
    /// Reports the end of the last run's session when the next run starts. The event's "duration" isn't the length of the session, but the
    /// time since the last activity.
    /// </summary>
    private static Task TrackSessionEnd(AnalyticsContext context) => context.State.CurrentSessionId is { } id && id != context.SessionId
        ? Track("session_end", new() { { "duration", context.Now - context.State.LastActivityTime } })
        : Task.CompletedTask;

    private static void TrackSessionStart(AnalyticsContext context)
    {
        context.State.CurrentSessionId = context.SessionId;
        context.State.LastActivityTime = context.Now;
        if (context.State.FirstSessionDate == default) context.State.FirstSessionDate = context.Now;
        context.Save();
        Track("session_start");
    }

    private static void InvalidateContext(AnalyticsContext context)
    {
        context.State.LastActivityTime = context.Now;
        if (AppConfig.OriginHost != "" && context.World.Preferences.Has(LoadingScreen.GdprSaveKey)) Ignore(EventTracker.Flush());
        context.Save();
    }

    private static Task Track(string name, EventAttributes? attributes = null, DateTime? time = null) =>
        Context is null ? Task.CompletedTask : Ignore(EventTracker.Track(name, time ?? Context.Now, attributes));

    /// <summary>
    /// Changes the context after an event was built. An event reads its context a moment after it is tracked, so the change has to wait.
    /// </summary>
    private static void WhenBuilt(Task tracked, Action then)
    {
        if (tracked.IsCompleted) then();
        else tracked.ContinueWith(_ => then(), TaskScheduler.FromCurrentSynchronizationContext());
    }

    /// <summary>
    /// Observes a task's exception. Otherwise it would be logged and tracked as an event, and on a full disk that event fails, too.
    /// </summary>
    private static Task Ignore(Task task)
    {
        const TaskContinuationOptions whenFailed = TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously;
        task.ContinueWith(static failed => _ = failed.Exception, CancellationToken.None, whenFailed, TaskScheduler.Default);
        return task;
    }
}
