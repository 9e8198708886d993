/*
 * Checks that the wish can be met, then finishes the game at once and opens the warehouse popup.
 */
using Game.Gameboard.Cats;
using Game.UI.Minigames;
using Game.Utility;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;

namespace Game.Gameboard.Minigames;

/// <summary>The cat wishes for a thing from the warehouse.</summary>
public sealed class MinigamePickScenario(CatObject catObject, ItemAmount item) : IMinigameScenario
{
    public ItemAmount Item => item;

    public bool Enter(MinigameSession session)
    {
        var command = new MinigamePick.Finish(catObject.Unit, item);
        // Returning false sends the session back to waiting and opens FindItemPopup.
        if (!command.Check(catObject.Unit.GameArea)) return false;
        if (session.Finish(command)) PickWarehousePopup.TryOpen(catObject, item, force: true).HandleErrors();
        // True even if Finish failed, because Finish has then already shown the bubble again.
        return true;
    }

    public void Exit(bool success) { }
}
