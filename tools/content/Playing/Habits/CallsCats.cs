using Shared.GameArea.Cats;

namespace Moxa.Content.Playing.Habits;

/// <summary>Summons a cat as soon as all its name tags are found and its house has a free bed.</summary>
public sealed class CallsCats(SimulatedPlayer player) : Habit(player)
{
    public override bool Do()
    {
        if (Choices.CatToCall() is not { } cat || !Player.Spend(Talk)) return false;
        Town.Do(new Cat.Summon(cat, Area.Buildings.GetHouseForCat(cat)!));
        return true;
    }
}
