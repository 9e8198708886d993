using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;

namespace Moxa.Content.Playing.Habits;

/// <summary>Calls a cat as soon as all its names are found and its house has a bed.</summary>
public sealed class CallsCats(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        foreach (var cat in Area.Config.Cats.Where(cat => Area.CatCanBeSummoned(cat)))
        {
            if (Area.Buildings.GetHouseForCat(cat) is not { } house || !house.GetSpecialization<SpecializationCatHouse>()!.HasFreeSpace) continue;
            if (!Area.CheckRequirements(cat.Requirements) || !Keeper.Spend(Talk)) continue;
            Town.Do(new Cat.Summon(cat, house));
            return true;
        }
        return false;
    }
}
