using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;
using Shared.GameArea.Cats;
using Shared.Platform.Logger;

namespace Game.Gameboard.Ai;

/// <summary>The pool of actions, and helpers for walking.</summary>
public static class AiCoreExtension
{
    /// <summary>How far from its destination a cat may be and still count as arrived.</summary>
    private const float Arrived = 0.15f;
    /// <summary>How far from walkable ground a cat still counts as standing on it.</summary>
    private const float Step = 0.3f;

    /// <summary>The unused actions by their type.</summary>
    private static readonly Dictionary<Type, Queue<AiAction>> _pool = [];

    private static readonly Dictionary<CatAction, Type> _catActionLookup = new()
    {
        [CatAction.Dig] = typeof(AiDig),
        [CatAction.Walk] = typeof(AiWalkToRandomNavMeshPosition),
        [CatAction.Rest] = typeof(AiRest),
        [CatAction.Sit] = typeof(AiSit),
        [CatAction.Run] = typeof(AiTrottedToNavMeshPosition),
        [CatAction.FastRun] = typeof(AiRushToNavMeshPosition),
        [CatAction.Sleep] = typeof(AiSleep),
    };

    /// <summary>The given action, set up for this cat. If it is None, the cat's behaviour chooses one.</summary>
    public static AiAction GetAction(this AiCore core, CatAction catAction)
    {
        var duration = 0f;
        if (catAction == CatAction.None) catAction = core.Cat.Behaviour.GetAction(out duration);
        if (!_catActionLookup.TryGetValue(catAction, out var type))
        {
            Log.Error($"Cannot find AiAction type for CatAction ({catAction})");
            type = typeof(AiWalkToRandomNavMeshPosition);
        }
        var action = GetAction(type).Setup(core);
        if (action is AiInCycleOut inCycleOut) inCycleOut.CycleDuration = duration;
        return action;
    }

    public static T GetAction<T>(this AiCore core) where T : AiAction, new() => (T)GetAction(typeof(T)).Setup(core);

    /// <summary>An unused action of this type from the pool, or a new one.</summary>
    public static AiAction GetAction(Type type) =>
        _pool.TryGetValue(type, out var free) && free.TryDequeue(out var action) ? action : (AiAction)Activator.CreateInstance(type)!;

    public static void ToPool(AiAction action)
    {
        if (!_pool.TryGetValue(action.GetType(), out var free)) _pool.Add(action.GetType(), free = []);
        free.Enqueue(action);
    }

    public static bool IsTargetReached(this NavAgent agent) =>
        agent is { IsPathPending: false, IsPathComplete: true } && agent.RemainingDistance < agent.StoppingDistance + Arrived;

    public static bool IsOnNavMesh(this Transform transform) => transform.World.Navigation.Nearest(transform.Position, Step) is not null;

    /// <summary>Whether buildings keep a cat from the rest of the town. A cat in a plant isn't shut in: it gets out by itself.</summary>
    public static bool IsShutIn(this Transform transform) => transform.World.Navigation.IsCutOff(transform.Position, Step);

    /// <summary>The nearest place to walk on, or the object's own place when there is none within the radius.</summary>
    public static bool FindNavMeshPosition(this Transform transform, out Vector3 position, float searchRadius)
    {
        var found = transform.World.Navigation.Nearest(transform.Position, searchRadius);
        position = found ?? transform.Position;
        return found is not null;
    }

    /// <summary>Turns towards a point by at most some degrees, without looking up or down.</summary>
    public static void SmoothLookAt(this Transform transform, Vector3 target, float rotateSpeed)
    {
        var direction = target with { Y = transform.Position.Y } - transform.Position;
        if (direction != Vector3.Zero)
            transform.Rotation = Motion.TurnTowards(transform.Rotation, Angles.LookRotation(direction, transform.Up), rotateSpeed);
    }
}
