using ClientTests;
using Game.UI.Shop;
using Moxa.Content.Pictures;
using Moxa.Engine.Input;

namespace GameBenchmarks;

public static class HudAndShop
{
    /// <summary>
    /// Measures the shop from the request until every card is made and the strip has scrolled. The first opening loads and compiles
    /// everything.
    /// </summary>
    [Measurement]
    public static void OpenShop()
    {
        using var town = GrownTown();
        foreach (var opening in (string[])["first", "second"])
        {
            Console.WriteLine($"  {opening}: {FrameCost.Of(town, frames: 90, () => _ = ShopPopup.TryOpen(ShopPopup.Page.Premium))}");
            Console.WriteLine($"  open: {FrameCost.Of(town, frames: 300)}");
            town.Press(Key.Escape);
            town.Run(seconds: 1);
        }
    }

    /// <summary>A town that was played for a month, with the whole HUD and the store's packs.</summary>
    internal static TestTown GrownTown()
    {
        var town = new TestTown(days: 30, hasStore: true);
        town.UntilStoreAnswers();
        town.Until(PopupSample.MakeRoom);
        town.Run(seconds: 10);
        return town;
    }
}
