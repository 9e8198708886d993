using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Shows an animated cat, and the summon box on a second texture behind the cat, so that each can fade by itself.</summary>
public sealed class UIRendererCatView : UIRendererItemView
{
    [SceneField] private Image? _boxPicture;

    public Camera BoxCamera => Stage.BoxCamera!;
    public Texture? BoxTexture { get; private set; }

    public override Texture Initialize(int width, int height, bool permanent = false)
    {
        BoxTexture?.Release();
        BoxTexture = Film(BoxCamera, _boxPicture, width, height);
        return base.Initialize(width, height, permanent);
    }

    protected override void ReleaseTextures()
    {
        base.ReleaseTextures();
        if (BoxTexture is null) return;
        BoxTexture.Release();
        BoxTexture = null;
        _boxPicture?.Show(null);
        (BoxCamera.Target, BoxCamera.Enabled) = (null, false);
    }
}
