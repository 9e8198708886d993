/*
 * Releases queued cats from a house with a pause between them. AddToExitFromHouseQueue adds a cat,
 * and HandleUpdate, run by the game manager's frame event, lets out at most one per call. The
 * first cat in an empty queue subscribes the handler; the last one out, or the destruction of the
 * house, removes it.
 */
using Game.Gameboard.Cats;
using Game.Managers;
using Moxa.Engine;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>A house out of which its cats come one after the other.</summary>
public sealed class CatHouseObject : BuildingObject
{
    /// <summary>Seconds between two cats, so that the first has left the doorstep.</summary>
    private const float ExitPause = 1;

    private readonly List<CatObject> _exitList = [];
    private Transform? _exitPoint;
    private double _nextExit;

    public void AddToExitFromHouseQueue(CatObject cat)
    {
        // Found once and kept; without an Exit point the house's own transform serves.
        // HandleUpdate needs it set before a cat is queued.
        _exitPoint ??= InteractablePoints.FirstOrDefault(point => point.ActionType == InteractableObjectPoint.Type.Exit)?.Transform
            ?? Transform;
        var name = cat.Unit.Data.Name;
        if (cat.Unit.House != Unit)
            Log.Error($"Cat ({name}) cannot exit from home ({Item.Name}) because it lives in ({cat.Unit.House?.Item.Name})");
        if (_exitList.Contains(cat))
        {
            Log.Error($"Cat ({name}) already added to get out from home queue");
            return;
        }
        if (_exitList.Count == 0) GameManager.Instance.FrameUpdate += HandleUpdate;
        _exitList.Add(cat);
    }

    protected override void OnDestroyed()
    {
        GameManager.Instance?.FrameUpdate -= HandleUpdate;
        base.OnDestroyed();
    }

    private void HandleUpdate()
    {
        // No cat comes out while the player moves the house.
        if (Area.EditableBuilding == this || World.Clock.Time < _nextExit) return;
        // The first cat that can leave goes, so one that can't does not hold up those behind it.
        var next = _exitList.FindIndex(cat => cat.CanExitFromHome);
        if (next < 0) return;
        var cat = _exitList[next];
        cat.ExitFromHouse(_exitPoint!);
        _exitList.RemoveAt(next);
        // A cat that leaves at 12.0 keeps the next inside until 13.0.
        _nextExit = World.Clock.Time + ExitPause;
        if (GameManager.GameSettings.CatAppearEffect is { } effect)
            GameManager.Instance.PoolManager.Get(effect.Object).Transform.Position = cat.Transform.Position;
        if (_exitList.Count == 0) GameManager.Instance.FrameUpdate -= HandleUpdate;
    }
}
