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
/// Dims everything but the highlighted objects, and lets the pointer reach only them. Both are calculated from the running highlights in
/// every frame, so they are right in whatever order highlights begin and end.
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

    /// <summary>Adds a highlight. It starts in the next <see cref="OnLateFrame"/> after the overlay has been loaded.</summary>
    public IOverlayNode RegisterNodeProjector(SceneObject target, bool blockInteraction)
    {
        _popupGetTask ??= LoadPopups().HandleErrors();
        _nodes.Add(target.Transform is RectTransform
            ? new Projector2DOverlayNode(target, blockInteraction, Activate2DOverlay)
            : new Projector3DOverlayNode(target, blockInteraction, Activate3DOverlay));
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
        IOverlayNode? last3D = null, button = null, gate = null;
        foreach (var node in _nodes)
        {
            if (!node.Target.Active || IsHidden(node.Target) || IsCovered(node.Target))
            {
                node.Rest();
                continue;
            }
            node.Start();
            _shown.Add(node);
            if (node.Target.Transform is not RectTransform) last3D = node;
            else if (!node.BlockInteraction) button = node;
            if (gate is null || Urgency(node) >= Urgency(gate)) gate = node;
        }
        popup.Bubble = last3D is null ? null : BubbleOver(last3D.Target);
        popup.Button = button?.Target;

        // Don't restrict the pointer while the player places a building: the pointer has to move the building, and no other building takes
        // clicks anyway.
        if (gate is null || GameManager.Instance.GameAreaObject.EditableBuilding is not null)
        {
            Mediator.Reset2DTarget();
            Mediator.Reset3DTarget();
        }
        else if (gate.Target.Transform is RectTransform) Mediator.SetRaycast2DTarget(gate.Target, gate.BlockInteraction);
        else Mediator.SetRaycast3DTarget(gate.BlockInteraction);
    }

    private void Activate2DOverlay(SceneObject part, bool isActive) =>
        _projectorPopup!.Activate2DTexture((RectTransform)part.Transform, isActive);

    private void Activate3DOverlay(SceneObject thing, bool isActive)
    {
        _projectorPopup!.Activate3DRenderTexture(isActive);
        if (_projectorPopup.HasTargets3D) Resources3D.Activate();
        else Resources3D.Deactivate();
    }

    /// <summary>
    /// The highlight with the greatest urgency decides where the player can click. Highlights to click come before those that are only
    /// shown, and objects in the town before parts of the screen. If an object in the town is the most urgent, a button that is highlighted
    /// with it can be clicked, too.
    /// </summary>
    private static int Urgency(IOverlayNode node) => (node.BlockInteraction ? 0 : 2) + (node.Target.Transform is RectTransform ? 0 : 1);

    /// <summary>Finds the bubble over a highlighted object, because the player can click the bubble, too.</summary>
    private static BubblePopup? BubbleOver(SceneObject target)
    {
        var popups = GameManager.Instance.UI[UIManager.Layers.World].OpenPopups;
        for (var i = 0; i < popups.Count; i++)
            if (popups[i] is BubblePopup bubble && bubble.Target == target.Transform && !IsHidden(bubble.Object)) return bubble;
        return null;
    }

    /// <summary>
    /// Whether a part of a screen is invisible. During a hunt, for example, all bubbles of the town are hidden with their canvas.
    /// </summary>
    private static bool IsHidden(SceneObject target) => target.Transform is RectTransform && CanvasGroup.OpacityOf(target) == 0;

    /// <summary>
    /// Whether a dialog has opened over the target. The player has to answer the dialog first, so the highlight waits until it has gone.
    /// </summary>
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
        overlay.SetMaterials(
            Object.Get<Projector2DResourceManager>()!.ProjectorImageMaterial, Object.Get<PostProcessing3DProjector>()!.ShaderMaterial);
        overlay.RefreshFadeColor(FadeColor);
        Listen(() => Resources3D.RenderTextureChanged += overlay.SetRenderTexture,
            () => Resources3D.RenderTextureChanged -= overlay.SetRenderTexture);
        Mediator.InitBlock3DRaycaster(spotlight, overlay.GetBlockRaycaster());
        _projectorPopup = overlay;
    }
}
