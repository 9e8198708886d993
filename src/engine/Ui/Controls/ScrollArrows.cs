namespace Moxa.Engine.Ui;

/// <summary>The buttons at both ends of a horizontal list. Each is shown as long as there is more on its side.</summary>
public sealed class ScrollArrows : UiComponent
{
    /// <summary>A click scrolls by this part of the view. With a whole view, the player would lose sight of the last items.</summary>
    private const float PageShare = 0.75f;

    [SceneField] public Button BackArrow { get; set; } = null!;
    [SceneField] public Button ForwardArrow { get; set; } = null!;

    private ScrollRect Strip => Object.Get<ScrollRect>()!;
    private float ViewWidth => (Strip.Viewport ?? Rect).Size.X;

    public void PageBack() => Strip.ScrollBy(new(-PageShare * ViewWidth, 0));
    public void PageForward() => Strip.ScrollBy(new(PageShare * ViewWidth, 0));

    protected override void OnLateFrame(float seconds)
    {
        var hidden = Strip.Content.Size.X - ViewWidth;
        var passed = Strip.NormalizedPosition.X * hidden;
        Show(BackArrow, passed > 1);
        Show(ForwardArrow, hidden - passed > 1);
    }

    private static void Show(Button arrow, bool isShown)
    {
        if (arrow.Object.ActiveSelf != isShown) arrow.Object.SetActive(isShown);
    }
}
