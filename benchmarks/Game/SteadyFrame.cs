using Game.UI.Shop;
using Moxa.Engine.Input;

namespace GameBenchmarks;

/// <summary>Measures the grown town while the player does nothing. Garbage comes only from saving, and from texts that change.</summary>
public static class SteadyFrame
{
    private const int Minute = 3600;

    [Measurement]
    public static void Logic()
    {
        using var town = HudAndShop.GrownTown();
        Console.WriteLine($"  the first minute, in which the pools fill: {FrameCost.Of(town, Minute)}");
        Console.WriteLine($"  the town: {FrameCost.Of(town, Minute)}");
        _ = ShopPopup.TryOpen(ShopPopup.Page.Premium);
        town.Run(seconds: 3);
        Console.WriteLine($"  the shop: {FrameCost.Of(town, Minute)}");
        town.Press(Key.Escape);
        town.StartHunt();
        town.Run(seconds: 5);
        Console.WriteLine($"  the board: {FrameCost.Of(town, Minute)}");
    }
}
