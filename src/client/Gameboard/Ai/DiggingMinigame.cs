using System.Numerics;

namespace Game.Gameboard.Ai;

/// <summary>Rushes off, digs something up and brings it home.</summary>
public sealed class DiggingMinigame : AiActionsQueue
{
    private Action<Vector3>? _fixPosition;
    private Action? _complete;

    /// <summary>Told where the cat digs.</summary>
    public void SetPositionCallback(Action<Vector3>? fixPosition) => _fixPosition = fixPosition;

    /// <summary>Told when the cat is back.</summary>
    public void SetFinishCallback(Action? complete) => _complete = complete;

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
        (_fixPosition, _complete) = (null, null);
    }
}
