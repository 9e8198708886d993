using System.Numerics;
using Moxa.Engine;

namespace Game.Gameboard;

public enum AiActionType { None, Wander, Sleep, MoveToNavMesh, MoveToWithVector, Dig, FindNavMeshAndMove, Rest, Sit, Run }

/// <summary>A path for a cat: the cat walks to a start point, and then carries out a list of actions in their order.</summary>
public sealed class InteractableObjectPath : Component
{
    [SceneField] public string PathHeader { get; set; } = "";
    [SceneField] public InteractableObjectPoint StartMoveToPoint { get; set; } = null!;
    [SceneField] public List<InteractableObjectAction> AiSequance { get; private set; } = [];

    public AiActionType[] GetActionSequance() => [AiActionType.MoveToNavMesh, .. AiSequance.Select(action => action.AiAction)];
    public bool IsHaveFreeActionPoints() => !StartMoveToPoint.IsOccupied && !AiSequance.Exists(action => action.IsBlocked);
    public float DistanceToStartPath(Transform cat) => Vector3.Distance(cat.Position, StartMoveToPoint.Transform.Position);
}

/// <summary>One step of a path.</summary>
public sealed class InteractableObjectAction : Component
{
    /// <summary>For a jump onto or off an edge: the point on the edge, and the other point, where the jump starts or ends.</summary>
    public readonly record struct JumpPairPoints(InteractableObjectPoint? EdgePoint, InteractableObjectPoint? StartOrEndPoint)
    {
        public bool IsHavePoints => EdgePoint is not null && StartOrEndPoint is not null;
    }

    [SceneField] public AiActionType AiAction { get; set; }

    /// <summary>Where the cat goes, sleeps, rests, sits or digs.</summary>
    [SceneField] public InteractableObjectPoint? Point { get; set; }

    /// <summary>Whether another cat holds the place to go to or to sleep at. The places of other actions may be shared.</summary>
    public bool IsBlocked =>
        AiAction is AiActionType.MoveToWithVector or AiActionType.MoveToNavMesh or AiActionType.Sleep && Point is { IsOccupied: true };
}
