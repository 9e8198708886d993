using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>How tired a cat is of one action, from 0 to 100. The action that it is least tired of comes next.</summary>
[ProtoContract(109)]
public sealed class CurrentBehaviour
{
    private const int Most = 100;

    public CurrentBehaviour()
    {
    }

    public CurrentBehaviour(CatActionData data)
    {
        Data = data;
        Action = data.Action;
        ResetWeight();
    }

    [ProtoMember(1)] public CatAction Action { get; set; }
    [ProtoMember(2)] public int Weight { get; set; }

    /// <summary>Milliseconds on the way to the next change of <see cref="Weight"/>.</summary>
    [ProtoMember(3)] public int Interval { get; set; }

    /// <summary>Attached whenever the behaviour is initialized.</summary>
    public CatActionData Data { get; set; }

    /// <summary>Called while the cat does this action. However much time has passed, the weight changes by one point at most.</summary>
    public void Increase(float dt)
    {
        Interval += (int)(dt * 1000);
        if (Interval <= Data.IncreaseWeightSpeedMs) return;
        Interval = 0;
        Weight = Math.Min(Weight + 1, Most);
    }

    /// <summary>Called while the cat does something else.</summary>
    /// <inheritdoc cref="Increase"/>
    public void Decrease(float dt)
    {
        Interval -= (int)(dt * 1000);
        if (Interval >= 0) return;
        Interval = Data.DecreaseWeightSpeedMs;
        Weight = Math.Max(Weight - 1, 0);
    }

    /// <summary>The seconds until the cat has had enough of it.</summary>
    public float GetDuration() => Data.IncreaseWeightSpeedMs / 1000f * (Most - Weight);

    /// <summary>After a reset, walking comes first.</summary>
    public void ResetWeight() => Weight = Action == CatAction.Walk ? 0 : Most;

    public override string ToString() => $"Action: {Action}, Weight: {Weight}, Interval: {Interval}";
}
