using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Puts benches, lamps and flowers along the paths, one after another, for small change and for pearls.</summary>
public sealed class Decorates(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.Decoration() is not var (item, place) || !Player.Spend(Choice)) return false;
        Town.Do(new Building.Purchase(item, place));
        return true;
    }
}
