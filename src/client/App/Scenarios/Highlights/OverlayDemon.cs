using Game.Managers;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.ScenarioPopups;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Game.App.Scenarios.Highlights;

/// <summary>
/// Dims everything but the highlighted objects, and lets the pointer reach only them. The picture and the gate are worked out from
/// the running highlights in every frame, so they are right in whatever order highlights come and go.
/// </summary>
public sealed class OverlayDemon : Component
{
    private static OverlayDemon? _instance;

    private readonly List<IOverlayNode> _nodes = [];
    private readonly List<IOverlayNode> _shown = [];

    private Task? _popupGetTask;
    private TutorShapeOfObjectProjectorPopup? _projectorPopup;

    public static OverlayDemon? Instance
    {
        get
        {
            if (_instance is null) Log.Error("OverlayDemon instance not specified");
            return _instance;
        }
    }

    [SceneField] public Color FadeColor { get; set; } = Color.Black.WithAlpha(0.6f);

    /// <summary>The highlights that the player sees, in the order in which they were asked for.</summary>
    public IReadOnlyList<IOverlayNode> Shown => _shown;

    private Projector3DResourceManager Resources3D => Object.Get<Projector3DResourceManager>()!;
    private Raycaster2d3dMediator Mediator => Object.Get<Raycaster2d3dMediator>()!;

    /// <summary>The highlight starts late in this frame, or when the overlay has been loaded.</summary>
    public IOverlayNode RegisterNodeProjector(SceneObject target, bool blockInteraction)
    {
        _popupGetTask ??= LoadPopups().HandleErrors();
        _nodes.Add(target.Transform is RectTransform
            ? new Projector2DOverlayNode(target, blockInteraction)
            : new Projector3DOverlayNode(target, blockInteraction));
        return _nodes[^1];
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_projectorPopup is not { IsAlive: true } popup || _nodes.Count == 0) return;
        _nodes.RemoveAll(static node => node.FinishTask.IsCompleted);
        _shown.Clear();
        popup.Targets2D.Clear();
        IOverlayNode? last3D = null, gate = null;
        foreach (var node in _nodes)
        {
            node.Start();
            if (!node.Target.Active || IsHidden(node.Target) || IsCovered(node.Target)) continue;
            _shown.Add(node);
            if (gate is null || Urgency(node) >= Urgency(gate)) gate = node;
            if (node.Target.Transform is RectTransform part) popup.Targets2D.Add(part);
            else last3D = node;
        }

        var bubble = last3D is null ? null : BubbleOver(last3D.Target);
        if (bubble is not null) popup.Targets2D.Add(bubble.Rect);
        if (last3D is null) Resources3D.Deactivate();
        else Resources3D.Activate();
        popup.SetRenderTexture(Resources3D.MaskTexture);
        if (_shown.Count > 0) popup.Show();

        if (gate is null) Mediator.ResetTarget();
        else if (gate.Target.Transform is RectTransform) Mediator.SetRaycast2DTarget(gate.Target, gate.BlockInteraction);
        else Mediator.SetRaycast3DTarget(gate.BlockInteraction, bubble?.Object);
    }

    /// <summary>
    /// Which highlight decides what the pointer reaches: what is only shown never locks what has to be clicked. A button that is
    /// highlighted beside a building has come from a click on it, and is what the player needs next.
    /// </summary>
    private static int Urgency(IOverlayNode node) => (node.BlockInteraction ? 0 : 2) + (node.Target.Transform is RectTransform ? 1 : 0);

    /// <summary>To the player, a thing and the bubble over it are one.</summary>
    private static BubblePopup? BubbleOver(SceneObject target)
    {
        var popups = GameManager.Instance.UI[UIManager.Layers.World].OpenPopups;
        for (var i = 0; i < popups.Count; i++)
            if (popups[i] is BubblePopup bubble && bubble.Target == target.Transform && !IsHidden(bubble.Object)) return bubble;
        return null;
    }

    /// <summary>During a hunt or a search, for example, all bubbles of the town are hidden with their canvas.</summary>
    private static bool IsHidden(SceneObject target) => target.Transform is RectTransform && CanvasGroup.ClearnessOf(target) == 0;

    /// <summary>A dialog that has opened over the target has to be answered, so the highlight waits until it has gone.</summary>
    private static bool IsCovered(SceneObject target)
    {
        var owner = target.InParents<Popup>();
        for (var layer = UIManager.Layers.Tutorial; layer > UIManager.Layers.World; layer--)
        {
            var popups = GameManager.Instance.UI[layer].OpenPopups;
            for (var i = popups.Count - 1; i >= 0; i--)
            {
                if (popups[i] == owner) return owner.IsClosing;
                if (popups[i].IsModal || popups[i].IsFullscreen) return true;
            }
        }
        return false;
    }

    private async Task LoadPopups()
    {
        var ui = GameManager.Instance.UI;
        var spotlight = await ui.GetPopupAsync<TutorProjectorPopup>(UIManager.Layers.Tutorial);
        var overlay = await ui.GetPopupAsync<TutorShapeOfObjectProjectorPopup>(UIManager.Layers.Tutorial);
        if (!IsAlive) return;
        var effect = Object.Get<PostProcessing3DProjector>()!;
        overlay.SetMaterials(effect.ProjectorImageMaterial, effect.ShaderMaterial);
        overlay.RefreshFadeColor(FadeColor);
        Mediator.Init(spotlight, overlay);
        _projectorPopup = overlay;
    }
}
