using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The uniforms that are set once a pass, by their names in the shaders.</summary>
internal static class FrameUniforms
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
