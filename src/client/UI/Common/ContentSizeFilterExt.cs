/*
 * Each late frame a countdown runs, and when it is spent the first usable rectangle of the list is
 * found and its size plus the offsets is copied to this object, on the controlled axes only.
 * UpdateImmediately does the same at once, but rebuilds the followed layout first and logs an
 * error when there is nothing to follow, where the frame path stays silent.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Game.UI.Common;

/// <summary>Keeps its object as large as the first rectangle in <see cref="Content"/>, plus an offset.</summary>
public sealed class ContentSizeFilterExt : UiComponent
{
    private const float Tolerance = 0.001f;

    private int _framesToWait;

    [SceneField] public List<RectTransform> Content { get; set; } = [];
    [SceneField] public bool ControlWidth { get; set; }
    [SceneField] public bool ControlHeight { get; set; }
    [SceneField] public float OffsetWidth { get; set; }
    [SceneField] public float OffsetHeight { get; set; }

    /// <summary>Whether inactive rectangles in <see cref="Content"/> are skipped.</summary>
    [SceneField] public bool DisableWhileObjectTurnOff { get; set; } = true;
    [SceneField] public int DelayForUpdateInFrame { get; set; } = 3;

    public void UpdateImmediately()
    {
        if (Content.Count == 0) Log.Error("Content not specified");
        else if (FindFollowed() is not { } followed) Log.Error("Content objects turn off");
        else
        {
            Layout.Rebuild(followed);
            Follow(followed);
        }
    }

    protected override void OnLateFrame(float seconds)
    {
        // Counts down before testing, so a delay of 3 checks on each third frame, and 0 or 1 on
        // every frame.
        if (--_framesToWait > 0) return;
        _framesToWait = DelayForUpdateInFrame;
        if (FindFollowed() is { } followed) Follow(followed);
    }

    private RectTransform? FindFollowed()
    {
        foreach (var rect in Content) if (rect.IsAlive && (rect.Object.Active || !DisableWhileObjectTurnOff)) return rect;
        return null;
    }

    private void Follow(RectTransform followed)
    {
        // An axis that isn't controlled keeps its present size, and so adds nothing to the
        // distance tested below.
        var size = new Vector2(
            ControlWidth ? followed.Size.X + OffsetWidth : Rect.Size.X,
            ControlHeight ? followed.Size.Y + OffsetHeight : Rect.Size.Y);
        if (Vector2.Distance(size, Rect.Size) > Tolerance) Rect.SetSize(size);
    }
}
