/*
 * Finds a cat's paws by the names of its child objects, and checks their tilt each time the cat
 * calls FrameUpdate. When a paw goes from level to tilted, a print is taken from the pool, placed
 * under the paw and switched on. The print then fades by itself, and its Disappeared event brings
 * it back to the pool.
 */
using Game.Managers;
using Moxa.Engine;

namespace Game.Gameboard.Cats;

/// <summary>Leaves a print on the ground wherever a cat lifts a paw.</summary>
public sealed class Footprints
{
    /// <summary>A paw stands on the ground if the Y of its up vector, without the sign, is greater than this.</summary>
    private const float Level = 0.9f;
    private const float Beside = 0.025f, AboveGround = 0.03f;

    /// <summary>
    /// Shared by all cats, so that prints don't move with the cat that left them. It is created
    /// again when it has been destroyed or belongs to another world.
    /// </summary>
    private static Transform? _footPrintParent;

    private readonly List<Paw> _paws = [];
    private readonly SceneObject _template;
    private readonly Action<Footprint> _onDisapeared;

    public Footprints(Transform cat, SceneObject template)
    {
        (_template, _onDisapeared) = (template, OnDisapeared);
        foreach (var node in cat.Object.AllInChildren<Transform>(inactive: true)) if (IsPaw(node.Object.Name)) _paws.Add(new(node));
    }

    public bool IsEnable { get; set; } = true;

    private static Transform FootprintParent(World world) =>
        _footPrintParent is { IsAlive: true } && _footPrintParent.World == world
            ? _footPrintParent
            : _footPrintParent = world.Create("FootprintRoot").Transform;

    public void FrameUpdate()
    {
        if (!IsEnable) return;
        foreach (var paw in _paws)
        {
            // An up vector with a Y of 0.9 is tilted by about 26 degrees. Printed stays true while
            // the paw is beyond that, so one lift leaves one print however many frames it lasts.
            var isLevel = MathF.Abs(paw.Bone.Up.Y) > Level;
            if (!isLevel && !paw.Printed) Print(paw.Bone);
            paw.Printed = !isLevel;
        }
    }

    private void Print(Transform paw)
    {
        var print = GameManager.Instance.PoolManager.Get(_template);
        print.Transform.SetParent(FootprintParent(paw.World));
        print.Get<Footprint>()!.Disappeared += _onDisapeared;
        var place = paw.Position;
        // The print never lies lower than 0.03: a paw at 0.04 would give 0.015 and is raised to
        // 0.03, while one at 0.1 gives 0.075.
        print.Transform.Position = new(place.X + Beside, MathF.Max(AboveGround, place.Y - Beside), place.Z);
        print.Transform.Euler = new(90, paw.Euler.Y, 90);
        print.SetActive(true);
    }

    private void OnDisapeared(Footprint footprint)
    {
        // Without this, a reused print would still call the old handler too, and would be put into
        // the pool twice.
        footprint.Disappeared -= _onDisapeared;
        footprint.Object.SetActive(false);
        GameManager.Instance.PoolManager.Put(footprint.Object);
    }

    private static bool IsPaw(string bone) => bone.Contains("Toes")
        || bone.Contains("foot", StringComparison.OrdinalIgnoreCase) || bone.Contains("hand", StringComparison.OrdinalIgnoreCase);

    private sealed class Paw(Transform bone)
    {
        public Transform Bone { get; } = bone;

        /// <summary>Whether the paw has left a print since it last stood on the ground.</summary>
        public bool Printed { get; set; }
    }
}
