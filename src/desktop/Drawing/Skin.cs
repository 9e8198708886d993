using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The texture of a part of a cat in three sizes: small for the town, larger for a camera that is close.</summary>
internal sealed class Skin
{
    /// <summary>The density of the small texture, in pixels per world unit.</summary>
    private const float Fineness = 80;

    private const int SmallSize = 256;

    private long _lastPass;
    private float _zoom;

    private Skin(string file)
    {
        (Small, Middle, Whole) = (Texture.Open(file, widest: SmallSize), Texture.Open(file, widest: 2 * SmallSize), Texture.Open(file));
        if (Middle.Width == Whole.Width) Middle = Whole;
    }

    public Texture Small { get; }
    public Texture Middle { get; }
    public Texture Whole { get; }

    /// <summary>Opens the texture beside the model's file, such as "CatLucky.Fur.png". Null for a part without one.</summary>
    public static Skin? Of(string model, Surface surface) =>
        surface is Surface.Fur or Surface.Face ? new(Path.Combine(ContentFolder.Path, "models", $"{model}.{surface}.png")) : null;

    /// <summary>Notes how many world units a pixel covers where a pass draws the part. <see cref="For"/> chooses by it.</summary>
    public void See(long pass, float pixel)
    {
        var zoom = 1 / (pixel * Fineness);
        (_zoom, _lastPass) = (pass == _lastPass ? MathF.Max(_zoom, zoom) : zoom, pass);
    }

    /// <summary>The smallest texture that is sharp enough for a pass.</summary>
    public Texture For(long pass) => pass != _lastPass || _zoom <= 1 ? Small : _zoom <= 2 ? Middle : Whole;
}
