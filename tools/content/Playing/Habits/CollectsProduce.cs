using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Collects from the pond and the plank works when they are full enough.</summary>
public sealed class CollectsProduce(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.RipeBuilding() is not { } ripe || !Player.Spend(Tap)) return false;
        Town.Do(new SpecializationExtraction.Collect(ripe));
        return true;
    }
}
