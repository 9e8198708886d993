using System.Numerics;

namespace Moxa.Engine.Loading;

/// <summary>The attributes of a <see cref="Transform"/> in world space.</summary>
public static class SpaceAttributes
{
    public static readonly (string Name, Action<Transform, string> Apply)[] All =
    [
        ("position", (place, text) => place.LocalPosition = Three(text)),
        // Degrees about x, y and z, or about y alone.
        ("rotation", (place, text) => place.LocalEuler = Three(text)),
        ("turn", (place, text) => place.LocalEuler = new(0, ValueReader.Number(text), 0)),
        ("scale", (place, text) => place.LocalScale = ValueReader.Numbers(text, 1, 3) is [var all] ? new(all) : Three(text)),
    ];

    private static Vector3 Three(string text) => ValueReader.Numbers(text, 3, 3) is [var x, var y, var z] ? new(x, y, z) : default;
}
