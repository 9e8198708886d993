using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>Widths along the four sides of a rectangle.</summary>
public readonly record struct Edges(float Top, float Right, float Bottom, float Left)
{
    public Edges(float all) : this(all, all, all, all) { }

    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>A piece of a texture, with its size in canvas units.</summary>
public sealed record Sprite(string Name, Texture Texture, PixelArea Area, Vector2 Size)
{
    /// <summary>The borders that keep their size when the sprite is stretched.</summary>
    public Edges Slice { get; init; }

    /// <summary>How far the picture reaches beyond the rectangle that shows the sprite, with a shadow, a glow or ears.</summary>
    public Edges Margin { get; init; }

    public bool IsSliced => Slice != default;

    /// <summary>A whole PNG file as a sprite.</summary>
    public static Sprite Read(string name, string path)
    {
        var texture = Texture.Open(path, isSprite: true);
        return new(name, texture, new(0, 0, texture.Width, texture.Height), new(texture.Width, texture.Height));
    }

    /// <summary>Converts a point of the sprite, in canvas units from its lower left corner, to a point of the texture.</summary>
    public Vector2 TexturePoint(Vector2 point) => new(
        (Area.X + point.X / Size.X * Area.Width) / Texture.Width,
        (Area.Y + (1 - point.Y / Size.Y) * Area.Height) / Texture.Height);
}
