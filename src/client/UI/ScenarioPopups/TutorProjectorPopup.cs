using System.Numerics;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.ScenarioPopups;

/// <summary>A spotlight: four dark panels around a hole that follows a target. Only the hole lets the pointer through.</summary>
[Popup(nameof(TutorProjectorPopup))]
public sealed class TutorProjectorPopup : Popup
{
    /// <summary>The alpha of the hole's sprite at its edge, where it meets the panels.</summary>
    private const float HoleEdgeAlpha = 0.72f;

    [SceneField] private Image _leftPanel = null!, _rightPanel = null!, _topPanel = null!, _bottomPanel = null!, _center = null!;
    [SceneField] private TutorProjectorMouseEventHandler _centerMouseEventHandler = null!;
    [SceneField] private Color _defaultColor = Color.Black.WithAlpha(0.5f);
    /// <summary>The size of the hole over an object of the scene. Over a part of a screen, the hole has the size of that part.</summary>
    [SceneField] private Vector2 _sceneHoleSize = new(300);

    private SceneObject? _target;

    public static bool IsVisible => GameManager.Instance?.UI.FindOpenedPopup<TutorProjectorPopup>() is not null;

    /// <summary>Opens the spotlight on a target. Call this again to move the open spotlight to another target.</summary>
    /// <param name="blockInteraction">Whether the target is only shown, and gets no clicks through the hole.</param>
    public void Open(SceneObject target, bool blockInteraction)
    {
        _target = target;
        _centerMouseEventHandler.Init(target, blockInteraction);
        SetColor(_defaultColor);
        Open();
        GameManager.Instance.UI[Layer].SendToBack(this);
        OnLateFrame(0);
    }

    public void SetColor(Color hideColor)
    {
        _leftPanel.Color = _rightPanel.Color = _topPanel.Color = _bottomPanel.Color = hideColor;
        _center.Color = hideColor.WithAlpha(Math.Min(1, hideColor.A / HoleEdgeAlpha));
    }

    public override void DebugOpen() => Open(GameManager.Instance.GameAreaObject.Buildings[0].Object, blockInteraction: true);

    /// <summary>Does nothing: only the code that has opened the popup closes it.</summary>
    public override void OnBackButton() { }

    protected override void OnLateFrame(float seconds)
    {
        if (_target is not { IsAlive: true }) return;
        var hole = _target.AreaOnCanvas();
        if (_target.Transform is not RectTransform) hole = new(hole.Min - _sceneHoleSize / 2, hole.Max + _sceneHoleSize / 2);
        var (min, max) = (-World.Canvases.Size / 2, World.Canvases.Size / 2);
        Place(_center, hole.Min, hole.Max);
        Place(_leftPanel, min, new(hole.Min.X, max.Y));
        Place(_rightPanel, new(hole.Max.X, min.Y), max);
        Place(_topPanel, new(hole.Min.X, hole.Max.Y), new(hole.Max.X, max.Y));
        Place(_bottomPanel, new(hole.Min.X, min.Y), new(hole.Max.X, hole.Min.Y));
    }

    private static void Place(Image panel, Vector2 min, Vector2 max)
    {
        panel.Rect.SizeDelta = Vector2.Max(max - min, Vector2.Zero);
        panel.Rect.AnchoredPosition = (min + max) / 2;
    }
}
