using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.UI.Common;

/// <summary>
/// The place where a model is rendered for a screen. Stages stand in a row outside the town, too far apart to see each other.
/// </summary>
public sealed class PreviewStage : Component
{
    private static readonly Vector3 _first = new(-400, 0, 0), _apart = new(-60, 0, 0);

    private int _place = -1;

    [SceneField] public Camera Camera { get; private set; } = null!;
    [SceneField] public Transform Anchor { get; private set; } = null!;

    /// <summary>A second camera for an object behind the model, such as the summon box. Null if there is no such object.</summary>
    [SceneField] public Camera? BoxCamera { get; private set; }

    protected override void OnEnabled()
    {
        var place = 0;
        while (IsTaken(place)) place++;
        _place = place;
        Transform.Position = _first + _apart * place;
    }

    protected override void OnDisabled() => _place = -1;

    private bool IsTaken(int place)
    {
        foreach (var stage in World.Active<PreviewStage>()) if (stage._place == place) return true;
        return false;
    }
}
