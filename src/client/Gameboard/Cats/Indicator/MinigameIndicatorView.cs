using Game.Gameboard.Minigames;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Moxa.Engine;

namespace Game.Gameboard.Cats.Indicator;

/// <summary>The indicator over a cat whose mini-game is being played. It shows something only while the cat digs.</summary>
public sealed class MinigameIndicatorView(SceneObject cat) : PopupIndicatorView<DigPrizePopup>(cat)
{
    private IMinigameScenario? _scenario;

    public override bool IsActive => _scenario is not null;

    public void SetActive(IMinigameScenario scenario) => _scenario = scenario;
    public void SetHidden() => _scenario = null;

    public override void Show()
    {
        if (_scenario is MinigameDiggingScenario) base.Show();
    }

    /// <summary>Shows the cat's reaction if the game was won. Runs after the game, before the next bubble.</summary>
    public async Task Transition(bool success)
    {
        if (!success) return;
        var reaction = await CatReaction.Open(Cat, happy: true);
        if (!reaction.IsClosed) await reaction.WaitUntilClosed();
    }

    protected override void Open(DigPrizePopup popup)
    {
        popup.Open(Cat);
        popup.SetDigging();
    }
}
