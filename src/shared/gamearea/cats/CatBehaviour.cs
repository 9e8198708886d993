using Game.Protobuf;
using Shared.Platform.Logger;
using Shared.Utilities;

namespace Shared.GameArea.Cats;

/// <summary>
/// Chooses a cat's next action and its duration, while the cat is left to itself. Only runs on the player's device, and measures time by
/// the device's frames, not by the town's clock.
/// </summary>
[ProtoContract(110)]
public sealed class CatBehaviour
{
    private static readonly CatAction[] _supportedActions =
        [CatAction.Walk, CatAction.Sleep, CatAction.Dig, CatAction.Rest, CatAction.Sit, CatAction.Run, CatAction.FastRun];

    private readonly List<CurrentBehaviour> _minimalBehaviours = [];
    private CurrentBehaviour? _active;
    private Rand _rand;

    public CatBehaviour()
    {
    }

    public CatBehaviour(CatData catData, int randomSeed)
    {
        _data = catData;
        _randomSeed = randomSeed;
        Initialize();
    }

    [ProtoMember(1)] private CatData? _data;
    [ProtoMember(2)] private int _randomSeed;
    [ProtoMember(3)] private List<CurrentBehaviour> _behaviours = [];

    /// <summary>Whether the weights change over time. Always true after loading, because false isn't written.</summary>
    [ProtoMember(4)] private bool _allowUpdateWeight = true;

    /// <summary>Resets the random numbers to their seed, and uses the actions in the cat's current design data.</summary>
    public void Initialize()
    {
        _rand = new(_randomSeed);
        foreach (var action in GetCatActions())
        {
            if (_behaviours.Find(behaviour => behaviour.Action == action.Action) is { } known) known.Data = action;
            else _behaviours.Add(new(action));
        }
        _behaviours.RemoveAll(behaviour => behaviour.Data is null or { Action: CatAction.None });

        _active ??= _behaviours.Find(behaviour => behaviour.Action == CatAction.Walk);
        if (_active is not null) return;
        Log.Error("Impossible to find 'Walk' action!");
        _active = _behaviours.FirstOrDefault();
    }

    /// <param name="dt">Seconds since the last frame.</param>
    public void Update(float dt)
    {
        if (!_allowUpdateWeight) return;
        foreach (var behaviour in _behaviours)
        {
            if (behaviour == _active) behaviour.Increase(dt);
            else behaviour.Decrease(dt);
        }
    }

    /// <summary>Chooses the cat's next action.</summary>
    /// <param name="duration">
    /// The duration in seconds. 0 if no action could be chosen, so that the cat goes on with the current one.
    /// </param>
    public CatAction GetAction(out float duration)
    {
        CollectMinimalBehaviours();
        var choice = _minimalBehaviours is [var only] ? only : _minimalBehaviours.ChooseWeighted(behaviour => behaviour.Data.Weight, _rand);
        duration = choice?.GetDuration() ?? 0;
        if (choice is not null) SetCurrentAction(choice);
        return _active?.Action ?? CatAction.None;
    }

    public void ResetAllWeights()
    {
        foreach (var behaviour in _behaviours) behaviour.ResetWeight();
    }

    public void SetAllowWeightUpdate(bool value) => _allowUpdateWeight = value;

    /// <summary>Returns the actions that have an animation. The design data contains others, too.</summary>
    public static IReadOnlyList<CatAction> GetSupportedActions() => _supportedActions;

    public override string ToString() => $"Current action: {_active}";

    private void SetCurrentAction(CurrentBehaviour choice)
    {
        if (choice == _active) return;
        if (_active is not null) _active.Interval = _active.Data.DecreaseWeightSpeedMs;
        choice.Interval = 0;
        _active = choice;
    }

    /// <summary>Collects the actions with the lowest weight.</summary>
    private void CollectMinimalBehaviours()
    {
        _minimalBehaviours.Clear();
        var minimum = 100;
        foreach (var behaviour in _behaviours)
        {
            if (behaviour.Weight > minimum || !_supportedActions.Contains(behaviour.Action)) continue;
            if (behaviour.Weight < minimum) _minimalBehaviours.Clear();
            minimum = behaviour.Weight;
            _minimalBehaviours.Add(behaviour);
        }
    }

    /// <summary>Returns one entry for each action. If the design data lists an action more than once, its numbers are averaged.</summary>
    private List<CatActionData> GetCatActions()
    {
        var actions = new OrderedDictionary<CatAction, CatActionData>();
        foreach (var action in _data?.Behaviour?.Actions ?? [])
        {
            actions[action.Action] = !actions.TryGetValue(action.Action, out var known) ? action : new()
            {
                Action = action.Action,
                Weight = (known.Weight + action.Weight) / 2,
                IncreaseWeightSpeedMs = (known.IncreaseWeightSpeedMs + action.IncreaseWeightSpeedMs) / 2,
                DecreaseWeightSpeedMs = (known.DecreaseWeightSpeedMs + action.DecreaseWeightSpeedMs) / 2,
            };
        }
        return [.. actions.Values];
    }
}
