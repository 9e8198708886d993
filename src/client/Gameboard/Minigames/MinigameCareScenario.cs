using Game.Gameboard.Cats;
using Game.Sound;
using Shared.GameArea.Cats.Minigame;

namespace Game.Gameboard.Minigames;

/// <summary>The cat wants to be stroked: the click on its bubble is the whole game.</summary>
public sealed class MinigameCareScenario(CatObject catObject) : IMinigameScenario
{
    public bool Enter(MinigameSession session)
    {
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatPurr, catObject.Transform);
        session.Finish(new Minigame.Finish(catObject.Unit));
        return true;
    }

    public void Exit(bool success) { }
}
