using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>What a part of a cat is painted with: a small picture for the town, and the whole one for whoever comes close.</summary>
internal sealed class Skin
{
    /// <summary>Pixels that the small picture has for a length of 1.</summary>
    public const float Fineness = 80;

    private const int SmallSize = 256;

    private Skin(string file) => (Small, Whole) = (Texture.Open(file, widest: SmallSize), Texture.Open(file));

    public Texture Small { get; }
    public Texture Whole { get; }

    /// <summary>The last picture of the world in which it was seen from near.</summary>
    public long LastClose { get; set; }

    /// <summary>It lies beside the model, called like the part's material.</summary>
    public static Skin? Of(string model, Surface surface) =>
        surface is Surface.Fur or Surface.Face ? new(Path.Combine(ContentFolder.Path, "models", $"{model}.{surface}.png")) : null;
}
