using System.Globalization;
using Game.Managers;
using Game.UI.Settings;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Game.Integrations;

/// <summary>Asks players for their opinion when they have played long enough and have just got an item.</summary>
public sealed class RateUsScheduler(World world, GameAreaState gameArea) : ManagerBase
{
    public const string SkipCountKey = "RateUsSkipCount";
    public const string GameDuration = "RateUsGameDuration";

    private static readonly TimeSpan _step = TimeSpan.FromSeconds(10);

    private TimeSpan _playedTime;
    /// <summary>
    /// When the played time was last updated. In seconds since the program's start, because the computer's date can be set back.
    /// </summary>
    private double _lastUpdate;
    private bool _isPaused;
    private int _timesAsked;

    protected override void OnInitialize()
    {
        gameArea.Inventory.ItemAdded += InventoryOnItemAdded;
        _timesAsked = Math.Max(0, world.Preferences.Get(SkipCountKey, 0));
        RestoreDuration();
    }

    protected override void OnRelease() => gameArea.Inventory.ItemAdded -= InventoryOnItemAdded;

    protected override void OnFrameUpdate()
    {
        if (_isPaused || gameArea.Player.Profile.Rating is not null) return;
        var passed = TimeSpan.FromSeconds(world.Clock.RealTime - _lastUpdate);
        if (passed < _step) return;
        _playedTime += passed;
        PersistDuration();
    }

    protected override void OnPause(bool hasPause)
    {
        _isPaused = hasPause;
        if (hasPause) PersistDuration();
        else RestoreDuration();
    }

    private void RestoreDuration()
    {
        _lastUpdate = world.Clock.RealTime;
        var isRead = TimeSpan.TryParseExact(world.Preferences.Get(GameDuration), "c", CultureInfo.InvariantCulture, out var stored);
        _playedTime = isRead && stored > TimeSpan.Zero ? stored : TimeSpan.Zero;
    }

    private void PersistDuration()
    {
        _lastUpdate = world.Clock.RealTime;
        world.Preferences.Set(GameDuration, _playedTime.ToString());
    }

    private void InventoryOnItemAdded(ItemAmount amount, ItemSource source)
    {
        try
        {
            var thresholds = gameArea.Config.RateData.TimeInMin;
            if (_timesAsked >= thresholds.Length || TimeSpan.FromMinutes(thresholds[_timesAsked]) >= _playedTime) return;
            RateUsPopup.TryOpenVoid(force: false);
            world.Preferences.Set(SkipCountKey, ++_timesAsked);
        }
        catch (Exception e)
        {
            // This method runs inside a command, which must not fail because of an error here.
            Log.Error(nameof(RateUsScheduler));
            Log.Error(e);
        }
    }
}
