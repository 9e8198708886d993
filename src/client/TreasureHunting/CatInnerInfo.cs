using System.Numerics;
using Game.Gameboard.Ai;
using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Space;
using Shared.GameArea.Cats;
using Util;

namespace Game.TreasureHunting;

/// <summary>One cat of the team on the board. It borrows its model from the pool.</summary>
public sealed class CatInnerInfo
{
    /// <summary>
    /// The time from one tile to the next is this distance divided by the cat's speed. The real distance between two tiles is larger, so
    /// the cat moves faster than its speed says.
    /// </summary>
    private const float TileSize = 2;
    private const float IdleSpeed = 0;
    private const float EmptyPathDuration = 0.3f;
    private const float LeastHurry = 0.2f;
    private const float TurnDuration = 0.2f;

    /// <summary>How quickly the cat's height follows the ground: at 60 frames a second, by a third of the difference per frame.</summary>
    private const float GroundFollowRate = 20;

    /// <summary>The direction from the board to the camera, in degrees.</summary>
    private const float ToPlayer = 45;

    private static readonly ShaderProperty _highlight = new("_Highlight");

    private readonly Queue<Vector3> _path = new();
    private readonly ThDataProvider _dataProvider;
    private readonly Animator _animator;
    private readonly Vector3 _baseGroupOffset;
    private readonly float _defaultMaterialHighLight;
    private readonly string _pooledName;

    /// <summary>The cat's index in the team, which is also the index of its lamp.</summary>
    private readonly int _index;

    private TaskCompletionSource<bool>? _actionTask;
    private Vector3 _startPosition, _targetPosition;
    private float _actionTime, _actionDuration;
    private bool _isMoving;
    private Tween? _turn;

    /// <param name="point">The cat's place in the formation.</param>
    public CatInnerInfo(CatData model, CatsGroup group, Transform point, ThDataProvider provider, int index)
    {
        (Model, _dataProvider, _index, _baseGroupOffset) = (model, provider, index, point.LocalPosition);
        Object = GameManager.Instance.PoolManager.Get(model.Prefab.Path!)!;
        Object.GetOrAdd<AnimationEventDispatcher>();
        Transform.ChangeLayersRecursively(Layers.Number("Default"));
        SetMaterialHighlight(provider.Settings.CatsMaterialHighlight, out _defaultMaterialHighLight);
        Transform.SetParent(group.Transform.Parent);
        Transform.LocalScale = GameManager.GameSettings.CatScaleForTeleport;
        Transform.LocalEuler = new(0, ToPlayer, 0);
        SetPosition(group.Transform.LocalPosition);
        Object.SetActive(true);

        MovementAdapter = Object.GetOrAdd<AIMovementAnimatorUpdaterAdapter>();
        (MovementAdapter.WalkSpeed, MovementAdapter.RunSpeed) = (MoveSpeed, RushSpeed);
        InsertAnimationController = Object.GetOrAdd<InsertAnimationControllerAdapter>();
        _animator = Object.Get<Animator>()!;
        Rest();

        // Clicks go through to the tile.
        Object.Get<BoxCollider>()?.Enabled = false;
        // Scripts find a cat on the board by this name. In the pool, all cats have the same name.
        (_pooledName, Object.Name) = (Object.Name, $"{model.Prefab.Path}(Clone)_reference(Clone)");
        Actor.Offer(Object);
    }

    public CatData Model { get; }
    public SceneObject Object { get; }
    public Transform Transform => Object.Transform;
    public AIMovementAnimatorUpdaterAdapter MovementAdapter { get; }
    public InsertAnimationControllerAdapter InsertAnimationController { get; }

    public float MoveSpeed => Model.WalkSpeedX10 / 10f;
    public float RushSpeed => Model.RunSpeedX10 / 10f;

    private Tween? Animation
    {
        get;
        set
        {
            field?.Kill(complete: true);
            field = value;
        }
    }

    /// <summary>Puts the cat at its place in the formation around a point.</summary>
    public void SetPosition(Vector3 point) => Transform.LocalPosition = point + _baseGroupOffset;

    /// <param name="duration">The time in which the cat should arrive. The cat runs faster if this is short, and never just walks.</param>
    public Task MoveTo(IReadOnlyCollection<Vector3> path, float duration)
    {
        var task = CreateActionTask();
        (_isMoving, _actionTime) = (true, 0);
        foreach (var point in path) _path.Enqueue(point);
        if (!_path.TryDequeue(out var first))
        {
            _startPosition = _targetPosition = Transform.LocalPosition;
            _actionDuration = EmptyPathDuration;
            return task;
        }
        var (walkTime, runTime) = (TileSize * path.Count / MoveSpeed, TileSize * path.Count / RushSpeed);
        var hurry = walkTime == runTime ? LeastHurry : Math.Clamp((walkTime - duration) / (walkTime - runTime), LeastHurry, 1);
        MovementAdapter.Speed = float.Lerp(MoveSpeed, RushSpeed, hurry);
        _actionDuration = TileSize / MovementAdapter.Speed;
        _animator.Trigger("Run");
        InitMoving(first);
        return task;
    }

    /// <summary>Grows out of a portal, or shrinks into one.</summary>
    public Task Teleport(float duration, bool teleportIn)
    {
        var settings = GameManager.GameSettings;
        var (thin, whole) = (settings.CatScaleForTeleport, settings.CatScaleForThScene);
        UpdateLight();
        var task = CreateActionTask();
        var action = _actionTask!;
        Rest();
        Transform.LocalScale = teleportIn ? thin : whole;
        Animation = Transform.ScaleTo(teleportIn ? whole : thin, duration).OnComplete(() => action.TrySetResult(true));
        return task;
    }

    /// <summary>Turns immediately towards a point, which is relative to the board's root.</summary>
    public void SmoothLookAt(Vector3 targetPosition)
    {
        _turn?.Kill();
        var way = (targetPosition - Transform.LocalPosition) with { Y = 0 };
        if (way != Vector3.Zero) Transform.LocalRotation = Angles.LookRotation(way);
    }

    public void UseAbility() => _animator.Trigger(Luck.Dice.Next(2) == 1 ? "THHAbility2" : "THHAbility1");
    public void Dig() => _animator.Trigger("DigStart");
    public void Cheer() => _animator.Trigger("JumpHappy");

    /// <summary>Lets the cat stand still.</summary>
    public void Rest()
    {
        MovementAdapter.Speed = IdleSpeed;
        _animator.Trigger("Idle");
    }

    /// <summary>Moves the cat's lamp to the cat, if the board has lamps.</summary>
    /// <param name="lightRadius">If null, the lamp keeps the range that the render settings give it.</param>
    public void UpdateLight(int? lightRadius = null)
    {
        if (_dataProvider.RenderSetting is not { } look) return;
        look.OverrideLight(_index, new(Transform.Position, lightRadius ?? look.GetLightParams(_index).W));
    }

    public void SetMaterialHighlight(float newValue, out float currentValue)
    {
        currentValue = 1;
        if (Object.InChildren<ModelRenderer>(inactive: true) is not { } renderer || !renderer.SharedMaterial.Has(_highlight)) return;
        currentValue = renderer.SharedMaterial.GetFloat(_highlight);
        if (currentValue != newValue) renderer.Material.Set(_highlight, newValue);
    }

    /// <summary>Moves the cat along its path, and adapts its height to the mounds and hollows of the board.</summary>
    public void Update(float seconds, TileMap board)
    {
        var place = Transform.LocalPosition;
        Transform.SetLocalY(float.Lerp(place.Y, board.GetGroundHeight(place), Math.Min(seconds * GroundFollowRate, 1)));
        if (_isMoving) UpdateMoving(seconds);
    }

    /// <summary>Restores the model and returns it to the pool.</summary>
    public void Destroy()
    {
        EndAction();
        _turn?.Kill();
        if (!Object.IsAlive) return;
        // In the pool the adapter would still be updated in every frame.
        MovementAdapter.Destroy();
        Object.Get<Actor>()?.Destroy();
        Object.Name = _pooledName;
        Object.Get<BoxCollider>()?.Enabled = true;
        Transform.ChangeLayersRecursively(Layers.Number("Preview"));
        Transform.LocalScale = Vector3.One;
        SetMaterialHighlight(_defaultMaterialHighLight, out _);
        GameManager.Instance.PoolManager.Put(Object);
    }

    private static float Jitter() => Luck.Between(-0.2f, 0.15f);

    private Task<bool> CreateActionTask()
    {
        EndAction();
        return (_actionTask = new()).Task;
    }

    private void EndAction()
    {
        _isMoving = false;
        _path.Clear();
        Animation = null;
        _actionTask?.TrySetResult(true);
    }

    private void InitMoving(Vector3 point)
    {
        _startPosition = Transform.LocalPosition;
        _targetPosition = point + _baseGroupOffset + _baseGroupOffset * new Vector3(Jitter(), Jitter(), Jitter());
        SmoothLookAt(_targetPosition);
    }

    private void UpdateMoving(float seconds)
    {
        _actionTime += seconds;
        var place = Vector3.Lerp(_startPosition, _targetPosition, Math.Min(_actionTime / _actionDuration, 1));
        Transform.LocalPosition = place with { Y = Transform.LocalPosition.Y };
        UpdateLight();
        if (_actionTime < _actionDuration) return;
        if (_path.TryDequeue(out var next))
        {
            // Carry the rest of the time over to the next tile, so that a long frame doesn't slow the cat down.
            _actionTime -= _actionDuration;
            InitMoving(next);
            return;
        }
        Rest();
        TurnToPlayer();
        EndAction();
    }

    private void TurnToPlayer()
    {
        var facing = Angles.ToRotation(new(0, ToPlayer + Luck.Dice.Next(-25, 26), 0));
        _turn = Object.World.Tweens
            .To(() => Transform.LocalRotation, rotation => Transform.LocalRotation = rotation, facing, TurnDuration)
            .On(Object);
    }
}
