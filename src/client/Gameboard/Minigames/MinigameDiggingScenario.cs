using System.Numerics;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Shared.GameArea.Cats.Minigame;

namespace Game.Gameboard.Minigames;

/// <summary>The cat runs off and digs something up, which then lies there for the player.</summary>
public sealed class MinigameDiggingScenario(CatObject catObject) : IMinigameScenario
{
    private DiggingMinigame? _digging;
    private Vector3 _position;
    private bool _isDug, _isOver;

    public bool Enter(MinigameSession session)
    {
        (_position, _isDug) = (catObject.Transform.Position, false);
        _digging = catObject.AiCore.GetAction<DiggingMinigame>();
        _digging.SetPositionCallback(position => _position = position);
        _digging.SetFinishCallback(() => _isDug = true);
        _digging.SetEndCallback(() =>
        {
            _digging = null;
            // Report later: a hunt calls the cat away inside its own command, where no other command may be sent.
            catObject.World.Queue.Post(() => Report(session));
        });
        catObject.AiCore.ForceNextAction(_digging, immediately: false);
        return true;
    }

    public void Exit(bool success)
    {
        _isOver = true;
        catObject.AiCore.Cancel(_digging);
    }

    private void Report(MinigameSession session)
    {
        if (_isOver || !catObject.IsAlive) return;
        var cat = catObject.Unit;
        if (_isDug) session.Finish(new MinigameDigging.Finish(cat, _position, cat.CurrentMinigame!.Data.Lifetime));
        else session.Pause();
    }
}
