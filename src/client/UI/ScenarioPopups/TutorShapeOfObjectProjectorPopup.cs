using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>
/// Dims the screen and paints what is highlighted once more, above the dimming. It is open only while there is a highlight, and
/// then Escape gets no further than this.
/// </summary>
[Popup(nameof(TutorShapeOfObjectProjectorPopup))]
public sealed class TutorShapeOfObjectProjectorPopup : Popup
{
    /// <summary>Seconds. The fade also bridges the few frames between two highlights.</summary>
    private const float FadeTime = 0.2f;

    [SceneField] private Image _mask2DImage = null!;
    [SceneField] private RawImage _mask3DImage = null!;
    [SceneField] private Repaint _repaint = null!;

    private Color _fadeColor;
    private float _fade;

    public bool IsVisible => State is not (PopupState.Created or PopupState.Closed);

    /// <summary>The parts of screens that stay bright.</summary>
    public List<RectTransform> Targets2D => _repaint.Targets;

    private bool HasTargets => _mask3DImage.Enabled || Targets2D.Count > 0;

    public void Show()
    {
        if (IsVisible) return;
        Open();
        GameManager.Instance.UI[Layer].SendToBack(this);
    }

    public void RefreshFadeColor(Color fadeColor) => _fadeColor = fadeColor;

    /// <summary>The picture of the objects of the scene that stay bright; none when there are none.</summary>
    public void SetRenderTexture(Texture? texture) => (_mask3DImage.Texture, _mask3DImage.Enabled) = (texture, texture is not null);

    /// <summary>The materials that draw the glowing rim around both kinds of targets.</summary>
    public void SetMaterials(Material rim2D, Material mask3D) => (_repaint.Material, _mask3DImage.Material) = (rim2D, mask3D);

    public override void DebugOpen()
    {
        Targets2D.Add(_mask3DImage.Rect);
        Closed += Targets2D.Clear;
        Show();
    }

    protected override void OnFrameUpdate()
    {
        _fade = Motion.MoveTowards(_fade, HasTargets ? 1 : 0, World.Clock.Delta / FadeTime);
        _mask2DImage.Color = _fadeColor.WithAlpha(_fadeColor.A * _fade);
        if (_fade == 0 && !HasTargets) SimpleClose();
    }
}
