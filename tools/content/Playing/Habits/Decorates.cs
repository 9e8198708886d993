using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Playing.Habits;

/// <summary>Puts benches, lamps and flowers along the paths, one after another, for small change and for pearls.</summary>
public sealed class Decorates(Keeper keeper) : Habit(keeper)
{
    /// <summary>A price in coins is small change if the purse holds it so many times. Pearls buy nothing else.</summary>
    private const int SmallChange = 10;

    private readonly List<(BuildingItem Item, BuildingParams Place)> _wishes =
    [
        .. from line in TownPlan.All
           join item in keeper.Town.Data.Buildings on line.Thing equals item.Name
           where item.ItemCategory == ItemCategory.Decoration
           select (item, line.Place),
    ];

    public override bool Do()
    {
        foreach (var wish in _wishes)
        {
            var (item, place) = wish;
            if (!Area.CheckRequirements(item.InitialState.Requirements)) continue;
            if (!IsCheap(item.InitialState.Price!)) return false;
            if (!new Ground(Area).IsFree(item, place)) continue;
            if (!Keeper.Spend(Choice)) return false;
            Town.Do(new Building.Purchase(item, place));
            return _wishes.Remove(wish);
        }
        return false;
    }

    private bool IsCheap(IReadOnlyItemArray price) =>
        price.All(part => Area.Inventory.GetItemAmount(part.Item!).Amount >= part.Amount * (part.Item == Area.Config.CoinItem ? SmallChange : 1));
}
