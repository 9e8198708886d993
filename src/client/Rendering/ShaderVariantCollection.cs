using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;

namespace Game.Rendering;

/// <summary>Materials whose shaders are compiled in advance, so that their first use doesn't delay a frame.</summary>
public sealed record ShaderVariantCollection : ISettings
{
    public IReadOnlyList<Material> Materials { get; init; } = [];

    /// <summary>Compiles the shaders, except those that are compiled already.</summary>
    public void WarmUp(IGraphics graphics)
    {
        foreach (var material in Materials) graphics.Prepare(material.Shader);
    }
}
