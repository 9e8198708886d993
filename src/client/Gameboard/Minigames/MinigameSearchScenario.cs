using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Game.Managers;
using Game.UI;
using Game.UI.Minigames;
using Game.Utility;
using Moxa.Engine;
using Shared.GameArea.Cats.Minigame;

namespace Game.Gameboard.Minigames;

/// <summary>The cat sits down and waits while the player looks for something in the town. The rule defines what that is.</summary>
public sealed class MinigameSearchScenario(CatObject cat, IMinigameSearchRule rule) : IMinigameScenario, IAiInCycleOutConfigProvider
{
    private MinigameSession _session = null!;
    private Task<MinigameSearchPopup?>? _guidancePopup;
    private AiSit? _sitting;

    public IMinigameSearchRule Rule => rule;

    /// <summary>Practically for ever: the cat sits until the search ends.</summary>
    public float CycleDuration => 1L << 31;

    private static MinigameScheduler Scheduler => GameManager.Instance.Minigames;

    public bool Enter(MinigameSession session)
    {
        _session = session;
        Scheduler.RegisterSearchSession(this);
        _guidancePopup = OpenPopup().HandleErrors();
        _sitting = cat.AiCore.GetAction<AiSit>();
        _sitting.SetConfigProvider(this);
        cat.AiCore.ForceNextAction(_sitting, immediately: false);
        rule.Show();
        return true;
    }

    public MinigameSearchCheck Check(SceneObject tapped)
    {
        var result = rule.Check(tapped);
        if (!result.Fail) WithPopup(popup => popup.IncreaseHogCounter(tapped));
        if (result.Completed && !_session.Finish(new Minigame.Finish(cat.Unit), tapped)) Pause();
        return result;
    }

    /// <summary>Stops the search when the player gives up for now. The cat's bubble then offers it again.</summary>
    public void Pause()
    {
        Leave(success: false);
        _session.Pause();
    }

    public void Exit(bool success)
    {
        Leave(success);
        rule.Dispose();
    }

    private async Task<MinigameSearchPopup?> OpenPopup()
    {
        try
        {
            return await MinigameSearchPopup.TryOpen(rule.PopupContent with { CatData = cat.Unit.Data, CloseAction = Pause }, force: true);
        }
        catch (PopupDiscardedException)
        {
            // Another screen has replaced the popup. Without its close button the player couldn't give the search up.
            Pause();
            return null;
        }
    }

    private void Leave(bool success)
    {
        if (!Scheduler.TerminateSearchSession(this)) return;
        WithPopup(popup => popup.CloseRequest(success));
        cat.AiCore.Cancel(_sitting);
        _sitting = null;
        rule.Hide();
    }

    private void WithPopup(Action<MinigameSearchPopup> use)
    {
        if (_guidancePopup is not { } opening) return;
        opening.CallbackOrHandleErrors(_ =>
        {
            if (opening.Result is { } popup) use(popup);
        });
    }
}
