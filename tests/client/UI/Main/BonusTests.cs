using Game.UI.Main;
using Moxa.Content.Pictures;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;

namespace ClientTests;

public class BonusTests
{
    [Fact]
    public void Each_cat_that_helps_gets_one_bubble_and_they_come_one_at_a_time()
    {
        using var town = new TestTown(days: 30);
        town.Run(seconds: 2);
        town.Until(PopupSample.MakeRoom);
        var area = town.Area;
        var treasurers = CatBonuses.Helpers(area, ProfessionType.Treasurer);
        var storekeepers = CatBonuses.Helpers(area, ProfessionType.Storekeeper);
        Assert.True(treasurers.Count > 1 && storekeepers.Count > 0);

        var things = area.Config.Items.Where(item => item.ItemCategory == ItemCategory.Things).Select(item => new ItemAmount(item, 1));
        Assert.Equal(storekeepers.Select(cat => cat.Id).Order(), CatBonuses.Of(area, things).Select(share => share.Cat.Id).Order());

        town.Do(new AdminAddItems(area.CurrentCoins.Select(1)));
        town.Run(0.3);
        Assert.Single(town.Texts("BonusView"));
        var shown = new HashSet<BonusItemView>();
        town.Until(() =>
        {
            var bubbles = town.Find("BonusView")!.Object.AllInChildren<BonusItemView>();
            shown.UnionWith(bubbles);
            return bubbles.Count == 0;
        });
        Assert.Equal(treasurers.Count, shown.Count);
    }
}
