using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>
/// Makes the rims of all highlights blink, in the scene and on screens. This is no post-processing: the overlay draws the rims together
/// with the tutorial camera's picture.
/// </summary>
public sealed class PostProcessing3DProjector : Component
{
    [SceneField] private bool _useBlinkEffect = true;
    [SceneField] private Color _maskColor = Color.White, _highlightMaskColor = Color.White;
    [SceneField] private float _blinkMaskFrequencyInS = 2, _blinkPauseInPercent = 0.7f;

    private BlinkEffect _maskEffect = null!;

    /// <summary>Draws the tutorial camera's picture with a rim around the highlighted objects.</summary>
    public Material ShaderMaterial => field ??= new(Shader.Find("Ui/HighlightMask"));

    protected override void OnCreated() => _maskEffect = new BlinkEffect(
        new(_maskColor, _useBlinkEffect ? _highlightMaskColor : _maskColor, _blinkMaskFrequencyInS, _blinkPauseInPercent));

    protected override void OnFrame(float seconds)
    {
        _maskEffect.Update(seconds);
        _maskEffect.ApplyEffect(ShaderMaterial);
        _maskEffect.ApplyEffect(Object.Get<Projector2DResourceManager>()!.ProjectorImageMaterial);
    }
}
