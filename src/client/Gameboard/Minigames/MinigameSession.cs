using Game.App.Scenarios.Actors;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Shared.GameArea.Cats.Minigame;

namespace Game.Gameboard.Minigames;

/// <summary>One mini-game of one cat, from its bubble to its reward.</summary>
public sealed class MinigameSession
{
    /// <summary>The slot that tells scripts the title of the cat that is looking for another cat.</summary>
    public const string SenderIdSlot = "MinigameSession#senderId";

    private readonly CatObject _sender;
    private readonly BubblePopup.Options _options;
    private readonly bool _isGuidanceCat;
    private bool _success;
    private State _state;

    public MinigameSession(CatObject sender, IMinigameScenario scenario, BubblePopup.Options options, bool isGuidanceCat = false)
    {
        (_sender, Scenario, _options, _isGuidanceCat) = (sender, scenario, options, isGuidanceCat);
        if (isGuidanceCat) ScenarioActor.Context?.Storage.SetValue(SenderIdSlot, sender.Unit.Data.TitleID);
        Pause();
    }

    private enum State { Waiting, Running, Over }

    public IMinigameScenario Scenario { get; }

    /// <summary>Starts the game when the player has clicked the cat's bubble.</summary>
    public void Enable()
    {
        if (_state != State.Waiting) return;
        _state = State.Running;
        if (Scenario.Enter(this))
        {
            // Some games are over as soon as they are entered.
            if (_state == State.Running) _sender.StartMinigame(Scenario);
            return;
        }
        _state = State.Waiting;
        if (Scenario is MinigamePickScenario pick) _ = FindItemPopup.TryOpen(pick.Item.Item!).HandleErrors();
    }

    /// <summary>Shows the bubble, so that the player can begin the game once more.</summary>
    public void Pause()
    {
        if (_state == State.Over) return;
        _state = State.Waiting;
        _sender.ShowMinigameTrigger(_options, Enable);
    }

    /// <param name="target">What the player has found.</param>
    /// <returns>Whether the rules agree that the game is won. If not, the cat's bubble is shown again.</returns>
    public bool Finish(Minigame.Finish command, SceneObject? target = null)
    {
        // Set this before the command runs: the command ends the game, and Disable reads it then.
        _success = true;
        if (GameManager.Instance.StateProcessor.Update(command) is not { } finished)
        {
            _success = false;
            Pause();
            return false;
        }
        Rejoice(finished.Minigame.Data is MinigameDataGuidanceCat or MinigameDataGuidanceBuilding ? target : null);
        HudPanel.AddFlyingItems(finished.IssuedReward, _sender.Object);
        return true;
    }

    /// <summary>Ends the session when the game is won or has expired.</summary>
    public void Disable()
    {
        _state = State.Over;
        // Clear the slot only if it still holds this cat's title: another cat may have asked since.
        var storage = ScenarioActor.Context?.Storage;
        if (_isGuidanceCat && _sender.Unit.Data.TitleID.Equals(storage?.GetValue(SenderIdSlot))) storage!.ClearValue(SenderIdSlot);
        Scenario.Exit(_success);
        _sender.StopMinigame(_success);
    }

    private void Rejoice(SceneObject? destination)
    {
        // A cat that has just gone home or to a hunt can't be called back.
        if (_sender.IsAtHome || _sender.Unit.IsHidden) return;
        if (destination is not null) _sender.MoveTo(destination, useJump: true);
        else _sender.AiCore.ForceNextAction(_sender.AiCore.GetAction<AiJumpHappy>(), immediately: false);
    }
}
