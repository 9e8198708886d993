using System.Numerics;
using Game.Managers;
using Game.Sound;
using Moxa.Engine;
using Shared.GameArea.Cats;
using Shared.Platform.Execution;

namespace Game.TreasureHunting;

/// <summary>
/// The team of cats on the board, which does one thing at a time. The cats' objects are siblings of the team's object and not its
/// children, because each cat walks by itself.
/// </summary>
public sealed class CatsGroup : Component
{
    /// <summary>The place for lamps that no cat carries.</summary>
    private static readonly Vector3 _outOfSight = new(150, 0, 150);

    private readonly List<CatInnerInfo> _catInfos = [];
    private TreasureHuntingGame _manager = null!;
    private ThDataProvider _dataProvider = null!;
    private NamedTaskCompletitionSource _actionDone;
    private Task _queuedActions = Task.CompletedTask;
    private float _actionTime, _actionDuration;

    public enum NamedTaskType { Unknown = 0, Move = 1, Demolish = 2, Teleport = 3 }

    /// <summary>The tile that the team stands on or walks to.</summary>
    public int Index { get; set; }
    public IReadOnlyList<CatInnerInfo> CatInfos => _catInfos;
    public bool IsBusy => !_actionDone.IsCompleted || !_queuedActions.IsCompleted;

    /// <summary>Takes the cats from the pool. They are scaled to nothing until they <see cref="Teleport"/> in.</summary>
    public void Setup(ThDataProvider dataProvider)
    {
        (_manager, _dataProvider) = (GameManager.Instance.TreasureHuntingGame, dataProvider);
        Index = dataProvider.Map.StartTile.Index;
        // A formation for each size of team, the smallest first, with a child for each cat.
        var formations = Transform.Children;
        var points = formations[Math.Min(dataProvider.Cats.Count, formations.Count) - 1].Children;
        foreach (var (model, point) in dataProvider.CatModels.Zip(points))
            _catInfos.Add(new(model, this, point, dataProvider, index: _catInfos.Count));
    }

    public bool HasCat(CatData? model) => _catInfos.Exists(cat => cat.Model == model);

    /// <summary>Places the lamps of a dungeon room: one at the team for each cat, and the others out of sight.</summary>
    public void InitLight(int lightRadius)
    {
        if (_dataProvider.RenderSetting is not { } look) return;
        for (var i = 0; i < look.LightsParams.Length; i++)
            look.OverrideLight(i, new(Transform.Position + (i < _catInfos.Count ? Vector3.Zero : _outOfSight), lightRadius));
    }

    /// <summary>Puts the team on a tile at once, each cat at its place in the formation.</summary>
    public void SetPosition(int index)
    {
        Index = index;
        Transform.LocalPosition = _manager.TileMap.GetPosition(index);
        foreach (var cat in _catInfos) cat.SetPosition(Transform.LocalPosition);
        _manager.TileMap.SetGroup(this);
    }

    /// <param name="duration">The time in which the cats should arrive. They take longer if the way is too long for their speed.</param>
    /// <returns>Ends when the last cat is there.</returns>
    public Task MoveTo(int index, IEnumerable<Vector3> path, float duration)
    {
        Index = index;
        List<Vector3> points = [.. path];
        return Start(NamedTaskType.Move, cat => cat.MoveTo(points, duration));
    }

    public Task Demolish(float duration, bool useAnimation)
    {
        _actionDone.Stop();
        _actionDone = new(NamedTaskType.Demolish, catsTasks: null);
        (_actionTime, _actionDuration) = (0, duration);
        if (useAnimation) foreach (var cat in _catInfos) cat.Dig();
        return _actionDone.Task;
    }

    public Task Teleport(float duration, bool teleportIn)
    {
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.PortalApear, Transform);
        _manager.TileMap.GetTile(Index)?.View?.Add(_dataProvider.Settings.TeleportFxTemplate);
        return Start(NamedTaskType.Teleport, cat => cat.Teleport(duration, teleportIn));
    }

    /// <summary>Runs several actions as one, after the team's current action. The team is busy until all of them are over.</summary>
    public Task Enqueue(Func<Task> actions)
    {
        return _queuedActions = RunAfter(_queuedActions);

        async Task RunAfter(Task earlier)
        {
            await earlier.AnyOutcome();
            // A loop, because at the end of a walk the team may begin to dig.
            while (!_actionDone.IsCompleted) await _actionDone.Task;
            await actions();
        }
    }

    /// <param name="targetPosition">Relative to the board's root.</param>
    public void RotateTo(Vector3 targetPosition)
    {
        foreach (var cat in _catInfos) cat.SmoothLookAt(targetPosition);
    }

    public void PlayAbility(CatData catAbility)
    {
        foreach (var cat in _catInfos) if (cat.Model == catAbility) cat.UseAbility();
    }

    /// <summary>Plays the sound of a cat's skill and, if the team has nothing else to do, its animation.</summary>
    public void ShowSkill(CatData? cat)
    {
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatTrill, Transform);
        if (cat is not null && _actionDone.IsCompleted) PlayAbility(cat);
    }

    /// <summary>Jumps for joy, unless there is work to do.</summary>
    public void Cheer()
    {
        if (!_actionDone.IsCompleted) return;
        foreach (var cat in _catInfos) cat.Cheer();
    }

    protected override void OnFrame(float seconds)
    {
        var isDigging = _actionDone is { Type: NamedTaskType.Demolish, IsCompleted: false };
        // Don't use foreach here: the last cat's arrival may end the game and clear the list.
        for (var i = 0; i < _catInfos.Count; i++) _catInfos[i].Update(seconds, _manager.TileMap);
        if (isDigging) UpdateDemolish(seconds);
    }

    protected override void OnDestroyed()
    {
        if (GameManager.Instance is not { IsDestroying: false }) return;
        _actionDone.Stop();
        foreach (var cat in _catInfos) cat.Destroy();
        _catInfos.Clear();
    }

    private Task Start(NamedTaskType type, Func<CatInnerInfo, Task> action)
    {
        _actionDone.Stop();
        _actionDone = new(type, [.. _catInfos.Select(action)]);
        return _actionDone.Task;
    }

    private void UpdateDemolish(float seconds)
    {
        _actionTime += seconds;
        _manager.UpdateProgress(Math.Min(_actionTime / _actionDuration, 1));
        if (_actionTime < _actionDuration) return;
        foreach (var cat in _catInfos) cat.Rest();
        _actionDone.Finish();
    }

    /// <summary>What the team is doing, and the task that ends with it. The default value counts as completed.</summary>
    /// <param name="catsTasks">The action ends with the last of these tasks. If null, it ends when Finish is called.</param>
    private readonly struct NamedTaskCompletitionSource(NamedTaskType type, Task[]? catsTasks)
    {
        private readonly TaskCompletionSource<bool>? _taskCompletionSource = new();
        private readonly Task? _catsTask = catsTasks is null ? null : System.Threading.Tasks.Task.WhenAll(catsTasks);

        public NamedTaskType Type { get; } = type;
        public Task Task => _catsTask ?? _taskCompletionSource?.Task ?? Task.CompletedTask;
        public bool IsCompleted => Task.IsCompleted;

        public void Finish() => _taskCompletionSource?.TrySetResult(true);
        public void Stop() => Finish();
    }
}
