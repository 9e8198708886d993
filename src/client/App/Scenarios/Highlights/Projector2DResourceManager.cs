using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>Has the material that draws a rim around a part of a screen.</summary>
public sealed class Projector2DResourceManager : Component
{
    public Material ProjectorImageMaterial => field ??= new(Shader.Find("Ui/HighlightRim"));
}
