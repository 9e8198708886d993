using System.Numerics;
using Game.Utility;
using Moxa.Engine.Space;

namespace Game.UI.Bubbles;

/// <summary>
/// The offset by which a popup keeps clear of the HUD. It changes gradually, so that the popup doesn't jump when the shorter way around a
/// button changes sides.
/// </summary>
internal struct Detour
{
    /// <summary>How fast the offset changes, in canvas units per second.</summary>
    private const float Speed = 1500;

    private Vector3 _offset;

    /// <param name="place">Where the popup would be without the HUD.</param>
    /// <param name="clear">Where the popup is clear of the HUD.</param>
    /// <param name="seconds">The time since the last call; infinite for a popup that has just appeared.</param>
    /// <returns>Where to show the popup now.</returns>
    public Vector2 Follow(Vector2 place, Vector2 clear, float seconds)
    {
        _offset = Motion.MoveTowards(_offset, (clear - place).AsVector3(), Speed * seconds);
        return place + _offset.AsVector2();
    }
}
