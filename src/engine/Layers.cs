namespace Moxa.Engine;

/// <summary>Each object is on one of 32 layers. Cameras and raycasts have a mask of the layers that they see.</summary>
public static class Layers
{
    public const uint All = uint.MaxValue;

    private static readonly string[] _names =
        ["Default", "Ignore Raycast", "UI", "Tutorial", "GroundPlane", "Interactive", "BuildingOverlay", "Preview"];

    public static int Number(string name)
    {
        var number = Array.IndexOf(_names, name);
        return number >= 0
            ? number
            : throw new ArgumentException($"There is no layer '{name}'. The layers are: {string.Join(", ", _names)}.");
    }

    public static string Name(int number) => number >= 0 && number < _names.Length ? _names[number] : $"{number}";

    public static uint Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0u;
        foreach (var name in names) mask |= 1u << Number(name);
        return mask;
    }
}
