using Moxa.Engine;

namespace Game.Gameboard.Ai;

public interface IEventDispatcher
{
    /// <summary>Raised with the name of an animation's event, and a number that may come with it.</summary>
    event Action<string, int>? AnimationEvent;
}

/// <summary>Passes the events of an animator's clips on to the current action.</summary>
public sealed class AnimationEventDispatcher : Component, IEventDispatcher
{
    public const string FxStartedEventString = "FxStarted";
    public const string FxFinishedEventString = "FxFinished";

    public event Action<string, int>? AnimationEvent;

    public void FxStarted() => OnAnimationEvent(FxStartedEventString, 0);
    public void FxFinished() => OnAnimationEvent(FxFinishedEventString, 0);

    public void OnAnimationEvent(string eventName, int parameter) => AnimationEvent?.Invoke(eventName, parameter);
}
