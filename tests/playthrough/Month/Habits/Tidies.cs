using Game.Gameboard;
using Shared.GameArea.Buildings;

namespace PlaythroughTests.Habits;

/// <summary>Moves a building to its place in the town's plan.</summary>
public sealed class Tidies(ClickingPlayer player) : Habit(player)
{
    /// <summary>Left out: the plan has a place for the portal, but no screen lets the player move it.</summary>
    private Building Portal => Town.BuildingNamed("ThPortal");

    public override Errand? Choose() =>
        Choices.Move(except: Portal) is var (building, place) ? new($"move {building.Item.Name}", () => Move(building, place)) : null;

    private bool Move(Building building, BuildingParams place) =>
        Hand.Lift(building.GetObject()!.Object) && PutDown(place) && Hand.Wait(() => building.Position == place.GridPosition);
}
