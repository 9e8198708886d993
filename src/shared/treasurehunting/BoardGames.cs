using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Shared.TreasureHunting;

/// <summary>The rules that treasure hunts and the dungeon have in common.</summary>
internal static class BoardGames
{
    /// <exception cref="InvalidOperationException">No cat was chosen, or a team is still playing.</exception>
    public static List<Cat> ChooseTeam(this GameAreaState gameArea, long[]? catIds, bool isGameStarted)
    {
        if (isGameStarted) throw new InvalidOperationException("Treasure Hunting game is already started");
        if (catIds is not { Length: > 0 }) throw new InvalidOperationException("Invalid cat ids.");
        return gameArea.GetUnits<Cat>(catIds, throwIfNotFound: false);
    }

    /// <summary>
    /// Whether the board can have contained the gathered items. Some cats increase what they find, so up to 150% of the board's value is
    /// possible. More than that is logged, but the player still gets all of it.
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
