/*
 * Turns a target into one fixed position and queues an optional jump, a step onto the nav mesh and
 * a rush to that position. This object is the motion config provider of the rush, which asks it
 * for speed, move type and destination. SetTarget must come before the action starts, because
 * Initialize reads the jump flag.
 */
using System.Numerics;
using Game.Gameboard.Cats;
using Moxa.Engine;

namespace Game.Gameboard.Ai;

/// <summary>Rushes to a building's door, to another cat or to any thing.</summary>
public sealed class SendCatToObject : AiErrand, IMotionConfigProvider
{
    private Vector3 _target;
    private bool _useJump;

    public float Speed => Core.RunFastSpeed;
    public int MoveType => AiMoveToNavMeshPosition.Rush;

    /// <param name="useJump">Whether the cat jumps for joy before it goes.</param>
    public void SetTarget(SceneObject? target, bool useJump)
    {
        var self = Core.Cat.Object;
        _useJump = useJump;
        // The place is worked out once, so a target that moves later isn't followed. A building's
        // door is only looked up here, not reserved, and without a target the cat's own position
        // is used.
        _target = target is null ? self.Transform.Position
            : target.GetBuildingObject() is { } building ? building.OccupyPoint(self, occupy: false)
            : target.GetCatObject() is { } cat ? GetCatPosition(cat)
            : target.Transform.Position;
    }

    public bool GetPosition(out Vector3 targetPosition)
    {
        targetPosition = _target;
        return true;
    }

    public void StuckDetected()
    {
    }

    protected override void Initialize()
    {
        // An inactive cat gets no steps.
        if (Core.Cat.Object.ActiveSelf)
        {
            if (_useJump) AddAction(Core.GetAction<AiJumpHappy>());
            AddAction(Core.GetAction<AiFindNavMesh>());
            AddAction(CreateMotionAction());
        }
        base.Initialize();
    }

    private static Vector3 GetCatPosition(CatObject cat)
    {
        cat.Transform.FindNavMeshPosition(out var place, searchRadius: 3);
        return place;
    }

    private AiMoveToNavMeshPosition CreateMotionAction()
    {
        var move = Core.GetAction<AiMoveToNavMeshPosition>();
        move.SetMotionConfigProvider(this);
        return move;
    }
}
