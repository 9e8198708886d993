using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>What shaders call the things that each picture brings along.</summary>
internal static class FrameNames
{
    public static readonly ShaderProperty
        ViewProjection = new("viewProjection"),
        Time = new("time"),
        Eye = new("eye"),
        Focus = new("focus"),
        SunDirection = new("sunDirection"),
        SunMatrix = new("sunMatrix"),
        LandArea = new("landArea"),
        Size = new("size");
}
