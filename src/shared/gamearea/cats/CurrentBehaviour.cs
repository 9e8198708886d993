using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>
/// The weight of one action of a cat, from 0 to 100. It rises while the cat does the action, and falls otherwise. The action with the
/// lowest weight comes next.
/// </summary>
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

    /// <summary>
    /// During the action, the milliseconds since the last change of <see cref="Weight"/>. Otherwise, the milliseconds until the next
    /// change.
    /// </summary>
    [ProtoMember(3)] public int Interval { get; set; }

    /// <summary>The action's design data. Not saved: <see cref="CatBehaviour.Initialize"/> sets it.</summary>
    public CatActionData Data { get; set; }

    /// <summary>
    /// Called every frame while the cat does this action. Raises the weight by one point at most, however much time has passed.
    /// </summary>
    public void Increase(float dt)
    {
        Interval += (int)(dt * 1000);
        if (Interval <= Data.IncreaseWeightSpeedMs) return;
        Interval = 0;
        Weight = Math.Min(Weight + 1, Most);
    }

    /// <summary>
    /// Called every frame while the cat does another action. Lowers the weight by one point at most, however much time has passed.
    /// </summary>
    public void Decrease(float dt)
    {
        Interval -= (int)(dt * 1000);
        if (Interval >= 0) return;
        Interval = Data.DecreaseWeightSpeedMs;
        Weight = Math.Max(Weight - 1, 0);
    }

    /// <summary>Returns the seconds until the weight reaches its maximum.</summary>
    public float GetDuration() => Data.IncreaseWeightSpeedMs / 1000f * (Most - Weight);

    /// <summary>Resets the weight so that walking comes first.</summary>
    public void ResetWeight() => Weight = Action == CatAction.Walk ? 0 : Most;

    public override string ToString() => $"Action: {Action}, Weight: {Weight}, Interval: {Interval}";
}
