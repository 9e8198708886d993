using System.Numerics;
using Moxa.Engine.Navigation;
using Util;

namespace Game.Gameboard.Ai;

/// <summary>Strolls to some place around the cat's house.</summary>
public class AiWalkToRandomNavMeshPosition : AiMoveToNavMeshPosition, IMotionConfigProvider
{
    private const int Attempts = 12;
    /// <summary>
    /// The cat walks to the ground nearest to a random point, if that is within this distance of the point. The cat's own house often
    /// covers the point, and some houses are wide.
    /// </summary>
    private const float Reach = 3;
    /// <summary>The least distance between a cat's destination and other cats that aren't moving.</summary>
    protected const float ElbowRoom = 1;

    public virtual float Speed => Core.WalkSpeed;
    public virtual int MoveType => Walk;
    public virtual float MinRadius => AiCore.MinWanderRadius;
    public virtual float MaxRadius => AiCore.MaxWanderRadius;

    public virtual bool GetPosition(out Vector3 targetPosition)
    {
        // A cat without a house strolls around the place where it stands, and so does one that finds no ground around its house.
        var here = Core.Cat.Transform.Position;
        var home = Core.Cat.CatHouse?.Transform.Position ?? here;
        Vector3? hidden = null;
        for (var i = 0; i < Attempts; i++)
        {
            var center = i >= Attempts / 2 && hidden is null ? here : home;
            var point = Luck.InUnitCircle();
            var offset = point * (MaxRadius + MinRadius) - point * MinRadius;
            if (Core.Cat.World.Navigation.Nearest(center + new Vector3(offset.X, 0, offset.Y), Reach) is not { } found
                || IsTaken(found))
                continue;
            targetPosition = found;
            if (Core.Cat.Area.IsSeen(found)) return true;
            hidden ??= found;
        }
        // Take a hidden place only if nothing better was found, because the player wants to see the cats.
        targetPosition = hidden ?? here;
        return hidden is not null;
    }

    /// <summary>Does nothing: the action ends, and the cat chooses another.</summary>
    public virtual void StuckDetected()
    {
    }

    protected override void Initialize()
    {
        SetMotionConfigProvider(this);
        base.Initialize();
    }

    protected bool IsTaken(Vector3 place)
    {
        foreach (var other in Core.Cat.World.Active<NavAgent>())
            if (other != Agent && other.Velocity == Vector3.Zero && Vector3.Distance(other.Transform.Position, place) < ElbowRoom)
                return true;
        return false;
    }
}

/// <summary>Trots to some place around the cat's house.</summary>
public class AiTrottedToNavMeshPosition : AiWalkToRandomNavMeshPosition
{
    public override float Speed => Core.RunSpeed;
    public override int MoveType => Trotted;
    public override float MinRadius => AiCore.MinTrottingRadius;
    public override float MaxRadius => AiCore.MaxTrottingRadius;
}

/// <summary>Rushes to some other place.</summary>
public class AiRushToNavMeshPosition : AiTrottedToNavMeshPosition
{
    public override float Speed => Core.RunFastSpeed;
    public override int MoveType => Rush;
}

/// <summary>Runs home with what the cat has dug up.</summary>
public sealed class AiDiggRushToNavMeshPosition : AiRushToNavMeshPosition
{
    public override int MoveType => Trotted;
    public override float MinRadius => 0;
    public override float MaxRadius => 1;
}

/// <summary>Looks for a place where nobody else sits or sleeps.</summary>
public sealed class AiSearchForFreeSpace : AiWalkToRandomNavMeshPosition
{
    public override float MinRadius => MathF.Max(Core.Cat.Collider.Size.X, Core.Cat.Collider.Size.Z);
    public override float MaxRadius => MinRadius * 1.2f;
}

/// <summary>Strolls to a place where the player can see the cat.</summary>
public sealed class AiWalkIntoSight : AiWalkToRandomNavMeshPosition
{
    public override bool GetPosition(out Vector3 targetPosition)
    {
        var here = Core.Cat.Transform.Position;
        foreach (var place in Core.Cat.Area.FindPlacesInSight(here))
        {
            // There is no walkable ground near a place that buildings have cut off.
            if (Core.Cat.World.Navigation.Nearest(place, ElbowRoom) is not { } ground || Vector3.Distance(ground, here) < ElbowRoom
                || IsTaken(ground))
                continue;
            targetPosition = ground;
            return true;
        }
        return base.GetPosition(out targetPosition);
    }
}
