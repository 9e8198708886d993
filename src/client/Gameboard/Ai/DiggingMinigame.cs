using System.Numerics;

namespace Game.Gameboard.Ai;

/// <summary>Rushes off, digs something up and brings it home.</summary>
public sealed class DiggingMinigame : AiActionsQueue
{
    private Action<Vector3>? _fixPosition;
    private Action? _complete, _end;

    /// <summary>Sets the callback that is told where the cat digs.</summary>
    public void SetPositionCallback(Action<Vector3>? fixPosition) => _fixPosition = fixPosition;

    /// <summary>Sets the callback for when the cat is back.</summary>
    public void SetFinishCallback(Action? complete) => _complete = complete;

    /// <summary>Sets the callback that is called last of all, even if the cat is called away or never begins.</summary>
    public void SetEndCallback(Action? end) => _end = end;

    protected override void Initialize()
    {
        AddAction(Core.GetAction<AiFindNavMesh>());
        AddAction(Core.GetAction<AiRushToNavMeshPosition>());
        AddAction(Core.GetAction<AiDig>()).SetPositionCallback(_fixPosition);
        AddAction(Core.GetAction<AiFindNavMesh>());
        AddAction(Core.GetAction<AiDiggRushToNavMeshPosition>()).SetCompleteCallback(_complete);
        base.Initialize();
    }

    protected override void HandleFinish()
    {
        base.HandleFinish();
        End();
    }

    protected override void HandleDrop()
    {
        base.HandleDrop();
        End();
    }

    private void End()
    {
        var end = _end;
        (_fixPosition, _complete, _end) = (null, null, null);
        end?.Invoke();
    }
}
