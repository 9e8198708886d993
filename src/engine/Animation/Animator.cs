using System.Reflection;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Animation;

/// <summary>
/// Plays the states of an animator graph. At most one transition happens in a frame, so that code which checks once a frame misses no
/// state. While the animator is disabled, the pose is frozen.
/// </summary>
public sealed class Animator : Component, IPosed
{
    private readonly Dictionary<string, float> _parameters = [];
    private readonly HashSet<string> _triggers = [];
    private AnimatorState? _state;
    private AnimatorState? _previous;
    private float _time;
    private float _previousTime;
    private float _fade;
    private float _fadeTime;

    [SceneField] public AnimatorGraph? Graph { get; set; }
    [SceneField] public float Speed { get; set; } = 1;

    /// <summary>The name of the current state. During a crossfade, it is that of the new state.</summary>
    public string State => Current?.Name ?? "";

    /// <summary>Normalised time in the state, from 0 to 1; more when the state repeats.</summary>
    public float StateProgress => Current is { } state ? _time / state.Length : 0;

    public event Action<AnimatorState>? Entered;
    public event Action<AnimatorState>? Left;

    public Pose Pose => Current switch
    {
        null => new("", 0),
        var state when _previous is null => new(state.Played.Name, state.ClipTime(_time)) { Face = state.Face },
        var state =>
            new(_previous.Played.Name, _previous.ClipTime(_previousTime), state.Played.Name, state.ClipTime(_time), _fadeTime / _fade)
            {
                Face = state.Face,
            },
    };

    private AnimatorState? Current => _state ??= Graph?.Find(Graph.Start);

    public float Get(string parameter) => _parameters.GetValueOrDefault(parameter);
    public void Set(string parameter, float value) => _parameters[parameter] = value;

    /// <summary>Sets a trigger. It stays set until a transition uses it, or until it is reset.</summary>
    public void Trigger(string trigger) => _triggers.Add(trigger);
    public void ResetTrigger(string trigger) => _triggers.Remove(trigger);

    internal void Advance(float seconds)
    {
        if (Current is not { } state) return;
        seconds *= Speed;
        var before = _time;
        _time += seconds * state.Speed * (state.SpeedBy is null ? 1 : Get(state.SpeedBy));
        _previousTime += seconds;
        _fadeTime += seconds;
        if (_fadeTime >= _fade) _previous = null;
        CallEvents(state, before, _time);
        if (FindTransition(state) is { } transition) Take(transition);
    }

    private AnimatorTransition? FindTransition(AnimatorState state)
    {
        foreach (var transition in Graph!.Any) if (IsOpen(transition)) return transition;
        foreach (var transition in state.To) if (IsOpen(transition)) return transition;
        return _time + Clock.Tolerance >= state.Length ? state.AtEnd : null;
    }

    private bool IsOpen(AnimatorTransition transition)
    {
        foreach (var condition in transition.Conditions)
            if (condition.IsTrigger ? !_triggers.Contains(condition.Parameter) : !condition.Holds(Get(condition.Parameter))) return false;
        return true;
    }

    private void Take(AnimatorTransition transition)
    {
        foreach (var condition in transition.Conditions) if (condition.IsTrigger) _triggers.Remove(condition.Parameter);
        var left = _state!;
        // A transition from a looping state to itself changes nothing: the clip goes on.
        if (transition.Target == left && left.AtEnd is null) return;
        (_previous, _previousTime) = transition.Fade > 0 ? (left, _time) : (null, 0);
        (_state, _time, _fade, _fadeTime) = (transition.Target, 0, transition.Fade, 0);
        Left?.Invoke(left);
        Entered?.Invoke(transition.Target);
    }

    private void CallEvents(AnimatorState state, float from, float to)
    {
        foreach (var (at, call) in state.Events)
        {
            // A state that loops raises its events again in every loop.
            var rounds = MathF.Floor(to / state.Length - at) - MathF.Floor(from / state.Length - at);
            if (from == 0 && at == 0) rounds++;
            for (; rounds > 0; rounds--) Call(call);
        }
    }

    private void Call(string method)
    {
        // By index: the enumerator of an IReadOnlyList would be allocated.
        for (var i = 0; i < Object.Components.Count; i++)
        {
            var component = Object.Components[i];
            if (component.GetType().GetMethod(method, BindingFlags.Instance | BindingFlags.Public, []) is not { } found) continue;
            found.Invoke(component, BindingFlags.DoNotWrapExceptions, null, null, null);
            return;
        }
    }
}
