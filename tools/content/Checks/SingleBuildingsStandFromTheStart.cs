using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>
/// A new town has exactly one building of each of these kinds, because rules and screens use it before the player could build one. A ruin
/// is enough.
/// </summary>
public sealed class SingleBuildingsStandFromTheStart : ICheck
{
    private static readonly ItemCategory[] _single =
    [
        ItemCategory.TownHall, ItemCategory.HealingTent, ItemCategory.Museum, ItemCategory.ThPortal, ItemCategory.Warehouse,
        ItemCategory.TrainingGround,
    ];

    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.Game is not { } game) yield break;
        var standing = game.InitialBuildings();
        foreach (var kind in _single)
        {
            var models = contents.Design.All<BuildingItem>().Where(building => building.Is(kind)).ToList();
            if (models.Count > 1) yield return models[1].Wrong($"there is a {kind} already: {models[0]}.");
            if (models.Count == 0) yield return game.Wrong($"there is no building of the kind {kind}.");
            else if (standing.Count(building => building == models[0]) != 1)
                yield return models[0].Wrong($"exactly one {kind} stands in a new town.");
        }
    }
}
