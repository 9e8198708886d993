using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Buys the decorations of the town's plan one after another, each as soon as it is cheap.</summary>
public sealed class Decorates(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.Decoration() is not var (item, place) || !Player.Spend(Choice)) return false;
        Town.Do(new Building.Purchase(item, place));
        return true;
    }
}
