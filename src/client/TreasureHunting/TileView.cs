using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.Sound;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models.Dungeon;
using Shared.Utilities;
using Util;

namespace Game.TreasureHunting;

/// <summary>The visible part of a <see cref="Tile"/>: its ground, the objects on it, and its effects.</summary>
public sealed class TileView : Component
{
    private const float AnimationFlowerDuration = 0.5f;
    private const float ShakeDuration = 1;
    private const float ObstacleVanishDuration = 0.25f;
    private const float SunkChestHeight = -3;

    /// <summary>The radius of the mound on a closed tile, and of the hollow in a cleared one.</summary>
    private const float GroundRadius = 1.8f;

    /// <summary>From one mark to the next on the same tile: across the screen, by the width of a picture.</summary>
    private static readonly Vector3 _markStep = new(1.4f, 0, -1.4f);

    /// <summary>The marks that abilities have left, in their order. Each stays until the tile is cleared.</summary>
    private readonly OrderedDictionary<Template, BoardEffect> _marks = [];

    [SceneField] private ModelRenderer _ground = null!;
    [SceneField] private SceneObject _selection = null!;
    [SceneField] private SceneObject _diggableFrame = null!;
    [SceneField] private SceneObject _smallDecorationsRoot = null!;
    [SceneField] private SceneObject _chestRoot = null!;
    [SceneField] private SceneObject _obstacleRoot = null!;

    /// <summary>The parent of the props to choose from. At most one of them is kept.</summary>
    [SceneField] private SceneObject? _props;

    private TreasureHuntingGameSettings _settings = null!;
    private SceneObject _rising = null!;
    private Tween? _tileClearAnimation;
    private Tween? _demolishAnimation;
    private bool _hasRequiredTarget;
    private bool _isCleared;
    private bool _isShown;

    /// <summary>Names of models, of which one is taken at random.</summary>
    [SceneField] public string ClosedModels { get; set; } = "";
    [SceneField] public string OpenModels { get; set; } = "";

    /// <summary>Names of models for a cleared tile that held a required target.</summary>
    [SceneField] public string GoalModels { get; set; } = "";

    /// <summary>The height of the ground in the middle of a closed and of a cleared tile.</summary>
    [SceneField] public float ClosedHeight { get; set; }
    [SceneField] public float OpenHeight { get; set; }

    /// <summary>The share of tiles that keep a prop.</summary>
    [SceneField] public float PropChance { get; set; }

    /// <param name="showsTarget">Whether the target rises from the tile when the tile is cleared, as in a dungeon.</param>
    public void Setup(TreasureHuntingGameSettings settings, TileInfo info, ThTargetInfo? target, bool showsTarget)
    {
        _settings = settings;
        _hasRequiredTarget = target is { IsRequired: true };
        _rising = showsTarget ? _chestRoot : _smallDecorationsRoot;
        _ground.Model = Pick(ClosedModels);
        KeepProp(!info.HasObstacle && Luck.Dice.NextSingle() < PropChance);
        if (info.Obstacle is { } obstacle) AddObstacle(obstacle);
        if (!showsTarget) return;
        if (target!.Item is DungeonChestModel chest) BoardObjectExtention.Instantiate(chest.Prefab, _chestRoot, chest.Name);
        else settings.FinishPointTemplate?.Object.Copy(_chestRoot);
    }

    /// <param name="offset">From the middle of the tile.</param>
    public float GetGroundHeight(Vector2 offset) =>
        (_isCleared ? OpenHeight : ClosedHeight) * MathF.Max(0, 1 - offset.LengthSquared() / (GroundRadius * GroundRadius));

    public void ShowSelected(bool isSelected) => _selection.SetActive(isSelected);

    /// <summary>Outlines a closed tile that the team can reach.</summary>
    public void ShowDiggable(bool isDiggable) => _diggableFrame.SetActive(isDiggable);

    /// <summary>Puts a copy of a template on the tile.</summary>
    public SceneObject? Add(Template? template) => IsAlive ? template?.Object.Copy(Object) : null;

    /// <summary>Plays the effect of an ability. If the effect loops, it stays as a mark until the tile is cleared.</summary>
    public void AddMark(Template? template)
    {
        if (Add(template)?.Get<BoardEffect>() is not { Loops: true } mark) return;
        if (_marks.TryGetValue(template!, out var same)) same.Object.Destroy();
        _marks[template!] = mark;
        // Side by side around the middle of the tile: in the same place, the pictures would cut through each other.
        foreach (var (index, each) in _marks.Values.Index())
            each.Transform.LocalPosition = _markStep * (index - (_marks.Count - 1) / 2f);
    }

    public void ShowDig(bool isObstacle)
    {
        if (!IsAlive) return;
        if (isObstacle) SoundManager.Instance?.PlayClipGroup(_settings.ObstacleDemolishSound, Transform);
        Add(isObstacle ? _settings.ObstacleDemolishFxTemplate : _settings.DemolishFxTemplate);
        if (!_obstacleRoot.ActiveSelf || _demolishAnimation is not null) return;
        var obstacle = _obstacleRoot.Transform;
        _demolishAnimation = World.Tweens.Sequence()
            .Append(obstacle.ShakeRotation(new(7, 0, 9), _settings.RemoveObstacleDelayPeriod))
            .Append(obstacle.ScaleTo(new(0.01f), ObstacleVanishDuration).Ease(Ease.InBack))
            .Call(() => _obstacleRoot.SetActive(false))
            .On(this);
    }

    /// <summary>Shows the ground as dug, with a burst of earth, and raises the target or decoration from it.</summary>
    public void ShowCleared()
    {
        if (_isCleared) return;
        _isCleared = true;
        foreach (var mark in _marks.Values) mark.Stop();
        _marks.Clear();
        _ground.Model = Pick(_hasRequiredTarget ? GoalModels : OpenModels);
        _tileClearAnimation = Raise(World.Tweens.Sequence(), _rising).On(this);
        // The start tile is cleared before the player sees it, so nothing is animated there.
        if (!_isShown)
        {
            _tileClearAnimation.Kill(complete: true);
            return;
        }
        Add(_settings.ClearFxTemplate);
        _ground.Transform.PunchPosition(new(0, -0.3f, 0), AnimationFlowerDuration);
    }

    public void SinkChest()
    {
        _tileClearAnimation?.Kill(complete: true);
        var sinking = World.Tweens.Sequence()
            .Append(Shake(_chestRoot))
            .Append(MoveToHeight(_chestRoot, SunkChestHeight).Ease(Ease.InBack))
            .Call(() => _chestRoot.SetActive(false));
        _tileClearAnimation = Raise(sinking, _smallDecorationsRoot).On(this);
    }

    protected override void OnStarted() => _isShown = true;

    protected override void OnDisabled()
    {
        _tileClearAnimation?.Kill();
        _demolishAnimation?.Kill();
    }

    private static string Pick(string models) => models.Split(' ').RandomOrDefault()!;

    private static Tween Shake(SceneObject thing) =>
        thing.Transform.PunchScale(thing.Transform.LocalScale * new Vector3(0, 0.3f, 0), ShakeDuration, 5);

    private Sequence Raise(Sequence sequence, SceneObject thing) =>
        sequence.Call(() => thing.SetActive(true)).Append(MoveToHeight(thing, 0)).Append(Shake(thing));

    private Tween MoveToHeight(SceneObject thing, float height) =>
        World.Tweens.To(() => thing.Transform.LocalPosition.Y, thing.Transform.SetLocalY, height, AnimationFlowerDuration);

    private void KeepProp(bool keepsOne)
    {
        if (_props is null) return;
        var kept = keepsOne ? _props.Transform.Children.RandomOrDefault() : null;
        foreach (var prop in _props.Transform.Children.ToArray()) if (prop != kept) prop.Object.DestroyNow();
    }

    private void AddObstacle(IObstacle obstacle)
    {
        _obstacleRoot.SetActive(true);
        var model = BoardObjectExtention.Instantiate(obstacle.Prefab, _obstacleRoot, obstacle.ToString()!)?.InChildren<Renderer>();
        if (obstacle.IsResistant) model?.SharedMaterial = _settings.ResistObstacleMaterial;
    }
}
