using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing.Habits;

/// <summary>Moves a building to its place in the town's plan as soon as that place is free. A quest may also ask for a move.</summary>
public sealed class Tidies(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if ((Choices.Move() ?? Choices.MoveForJob()) is not var (building, place) || !Player.Spend(Choice)) return false;
        Town.Do(new Building.Manipulate(building, place.GridPosition, place.GridRotation));
        return true;
    }
}
