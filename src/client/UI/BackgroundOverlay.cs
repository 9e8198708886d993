using Game.GameCamera;
using Game.Utility;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI;

/// <summary>Shows a blurred still picture of the town behind a dialog, so that the town's camera needn't draw.</summary>
public sealed class BackgroundOverlay : UiComponent
{
    private Camera? _frozenCamera;

    private Image Picture => Object.Get<Image>()!;

    public void SetActive(bool isActive)
    {
        if (isActive == Object.ActiveSelf) return;
        if (isActive) Freeze();
        else Object.SetActive(false);
    }

    protected override void OnDisabled()
    {
        Picture.Sprite?.Texture.Release();
        Picture.Sprite = null;
        if (_frozenCamera is { IsAlive: true }) _frozenCamera.Enabled = true;
        _frozenCamera = null;
    }

    private void Freeze()
    {
        // Take no picture behind a full-screen popup or in cinema mode, because nobody could see it.
        if (CameraManager.MainCamera is not { IsRunning: true } camera || Object.InParents<Canvas>() is not { IsRunning: true }) return;
        var texture = camera.RenderToTexture();
        Picture.Sprite = new(texture.Name, texture, new(0, 0, texture.Width, texture.Height), new(texture.Width, texture.Height));
        _frozenCamera = camera;
        camera.Enabled = false;
        Transform.SetAsLastSibling();
        Object.SetActive(true);
    }
}
