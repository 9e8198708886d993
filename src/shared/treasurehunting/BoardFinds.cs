using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Shared.TreasureHunting;

internal static class BoardFinds
{
    /// <summary>
    /// Whether so much can come from a board. Some cats make more of what there is, so half as much again is possible.
    /// What isn't is logged, and the player gets it all the same.
    /// </summary>
    public static bool IsPossible(this GameAreaState gameArea, IEnumerable<ItemAmount> gathered, IEnumerable<ItemAmount> generated)
    {
        var most = (long)Math.Ceiling(gameArea.ConvertToPremiumAmount(generated) * 1.5);
        var actual = gameArea.ConvertToPremiumAmount(gathered);
        if (actual <= most) return true;
        Log.Error($"Possible game cost less actual ({most}) < ({actual})");
        return false;
    }
}
