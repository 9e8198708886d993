using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Empties the pond and the plank works when it is worth the walk.</summary>
public sealed class CollectsProduce(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.RipeBuilding() is not { } ripe || !Player.Spend(Tap)) return false;
        Town.Do(new SpecializationExtraction.Collect(ripe));
        return true;
    }
}
