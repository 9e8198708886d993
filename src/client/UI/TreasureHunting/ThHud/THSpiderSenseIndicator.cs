using System.Numerics;
using Game.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>
/// Whiskers that show how near a hidden part is. They appear over the team's first cat or, when the team has just removed an obstacle,
/// over the obstacle's tile.
/// </summary>
public sealed class THSpiderSenseIndicator : UiComponent
{
    private const int Variants = 2;
    private const float PopTime = 0.3f;

    /// <summary>The whiskers' height above a cat, in world units, so that they clear its ears at every zoom.</summary>
    private const float OverTheEars = 4;
    /// <summary>Their height above a tile on which a chest or a part of a booster was found, so that they don't hide it.</summary>
    private const float OverAChest = 2.4f;
    /// <summary>The least distance between the whiskers and the upper edge of the screen, where the goals are shown.</summary>
    private const float UpperEdge = 260;
    /// <summary>How far below the target the whiskers are when there is no room for them above it.</summary>
    private const float BelowThePaws = 90;

    [SceneField] private OptionSelecter _closeOptions = null!;
    [SceneField] private OptionSelecter _nearbyOptions = null!;
    [SceneField] private OptionSelecter _farOptions = null!;

    private Transform? _target;
    private float _height;
    private Tween? _animation;
    private bool _wasFirstTurn;
    private int _optionIndex;

    /// <summary>The distance to the nearest hidden part, as the game reports it.</summary>
    public enum GoalDistance { FarAway, Nearby, Close }

    /// <summary>The distance that the indicator shows. <see cref="DistanceValue.Reset"/> hides the whiskers.</summary>
    public enum DistanceValue { Reset, Close, Nearby, Far }

    public DistanceValue Distance { get; private set; }

    /// <summary>Resets the indicator for a new game, which uses the next variant of the pictures.</summary>
    public void StartLevel()
    {
        CleanSense();
        _wasFirstTurn = false;
        _optionIndex = (_optionIndex + 1) % Variants;
        foreach (var options in (ReadOnlySpan<OptionSelecter>)[_closeOptions, _nearbyOptions, _farOptions]) options.SetOption(_optionIndex);
    }

    public void CleanSense() => Show(DistanceValue.Reset);

    /// <summary>Shows a distance over the target. Ignores the first call of a game, because the cats haven't arrived yet.</summary>
    public void SetSense(Transform target, GoalDistance distance)
    {
        if (!_wasFirstTurn)
        {
            _wasFirstTurn = true;
            return;
        }
        _target = target;
        _height = target.Object.Get<Tile>() switch
        {
            null => OverTheEars,
            { HasChest: true } or { Booster: not null } => OverAChest,
            _ => 0,
        };
        Show(distance switch
        {
            GoalDistance.Close => DistanceValue.Close,
            GoalDistance.Nearby => DistanceValue.Nearby,
            _ => DistanceValue.Far,
        });
    }

    protected override void OnLateFrame(float seconds)
    {
        Rect.PlaceOver(_target, _height);
        var highest = ((RectTransform)Rect.Parent!).Rect.Max.Y - UpperEdge;
        if (Rect.LocalPosition.Y <= highest) return;
        Rect.PlaceOver(_target);
        Rect.LocalPosition = Rect.LocalPosition with { Y = MathF.Min(Rect.LocalPosition.Y - BelowThePaws, highest) };
    }

    private void Show(DistanceValue distance)
    {
        if (Distance == distance) return;
        Distance = distance;
        _closeOptions.Object.SetActive(distance == DistanceValue.Close);
        _nearbyOptions.Object.SetActive(distance == DistanceValue.Nearby);
        _farOptions.Object.SetActive(distance == DistanceValue.Far);
        _animation?.Kill();
        Transform.LocalScale = Vector3.Zero;
        _animation = Transform.ScaleTo(Vector3.One, PopTime).Ease(Ease.OutBack);
        if (distance == DistanceValue.Close) Object.Get<THSpiderSenseIndicatorFxHandler>()?.OnClose();
    }
}
