using Game.Assets;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Common;

public static class ImageExtensions
{
    /// <summary>Shows the picture, or nothing when there is none: without a sprite an image would be a plain rectangle.</summary>
    public static void Show(this Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Enabled = sprite is not null;
    }

    public static void Show(this Image image, SpriteRef sprite) => image.Show(sprite.Load());
}
