using Game.Managers;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>
/// Dims the screen, and draws the highlighted objects once more in front. The popup is only open while there is a highlight.
/// </summary>
[Popup(nameof(TutorShapeOfObjectProjectorPopup))]
public sealed class TutorShapeOfObjectProjectorPopup : Popup
{
    /// <summary>Seconds. The fade also bridges the few frames between two highlights.</summary>
    private const float FadeTime = 0.2f;

    [SceneField] private Image _mask2DImage = null!;
    [SceneField] private RawImage _mask3DImage = null!;
    [SceneField] private Repaint _repaint = null!;
    /// <summary>Lets the pointer through to the <see cref="Bubble"/>.</summary>
    [SceneField] private TutorProjectorMouseEventHandler _bubbleHole = null!;
    [SceneField] private TutorProjectorMouseEventHandler _buttonHole = null!;

    private Color _fadeColor;
    private float _fade;
    private int _3dActiveCounter;

    public bool IsVisible => State is not (PopupState.Created or PopupState.Closed);
    public bool HasTargets3D => _3dActiveCounter > 0;

    /// <summary>The bubble over the highlighted object of the scene. It is highlighted, too, because players see the two as one.</summary>
    public BubblePopup? Bubble
    {
        get;
        set
        {
            if (field == value) return;
            if (field is not null) Activate2DTexture(field.Rect, false);
            if (value is not null) Activate2DTexture(value.Rect, true);
            _bubbleHole.Enabled = value is not null;
            if (value is not null) _bubbleHole.Init(value.Object, blockInteraction: false);
            field = value;
        }
    }

    /// <summary>
    /// A highlighted part of a screen that takes clicks, even while an object of the scene is highlighted and takes clicks, too.
    /// </summary>
    public SceneObject? Button
    {
        get;
        set
        {
            if (field == value) return;
            _buttonHole.Enabled = value is not null;
            if (value is not null) _buttonHole.Init(value, blockInteraction: false);
            field = value;
        }
    }

    /// <summary>Escape only gets past a highlight if a click could reach the close button behind it.</summary>
    internal override bool EndsBackWalk => !TutorProjectorMouseEventHandler.IsAnyButtonInReach(World);

    private bool HasTargets => HasTargets3D || _repaint.Targets.Count > 0;

    /// <summary>Highlights a part of a screen, or ends its highlight.</summary>
    public void Activate2DTexture(RectTransform part, bool isActive)
    {
        if (isActive) _repaint.Targets.Add(part);
        else _repaint.Targets.Remove(part);
        HandleTargetsChanged();
    }

    /// <summary>Must be called whenever the highlight of an object of the scene begins or ends.</summary>
    public void Activate3DRenderTexture(bool isActive)
    {
        _3dActiveCounter += isActive ? 1 : -1;
        HandleTargetsChanged();
    }

    /// <summary>Returns a function that blocks the pointer before it reaches the scene, or lets it through.</summary>
    public Action<bool> GetBlockRaycaster() => block => _mask3DImage.TakesHits = block;

    public void RefreshFadeColor(Color fadeColor) => _fadeColor = fadeColor;

    /// <summary>Sets the texture that shows the highlighted objects of the scene.</summary>
    public void SetRenderTexture(Texture texture) => _mask3DImage.Texture = texture;

    /// <summary>Sets the materials that draw the glowing rim: for parts of screens, and for objects of the scene.</summary>
    public void SetMaterials(Material rim2D, Material mask3D) => (_repaint.Material, _mask3DImage.Material) = (rim2D, mask3D);

    public override void DebugOpen()
    {
        Activate2DTexture(_mask3DImage.Rect, true);
        Closed += _repaint.Targets.Clear;
    }

    /// <summary>Does nothing: the popup closes with the last highlight.</summary>
    public override void OnBackButton() { }

    protected override void OnFrameUpdate()
    {
        _fade = Motion.MoveTowards(_fade, HasTargets ? 1 : 0, World.Clock.Delta / FadeTime);
        _mask2DImage.Color = _fadeColor.WithAlpha(_fadeColor.A * _fade);
        if (_fade == 0 && !HasTargets) SimpleClose();
    }

    private void HandleTargetsChanged()
    {
        _mask3DImage.Enabled = HasTargets3D;
        // When a highlight ends, block all clicks until the next one begins or this popup has faded out.
        _mask2DImage.TakesHits = !HasTargets;
        if (IsVisible || !HasTargets) return;
        Open();
        GameManager.Instance.UI[Layer].SendToBack(this);
    }
}
