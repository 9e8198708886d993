/*
 * Checks that a popup's animator tells when the popup has come and gone, with each of four
 * motions. The theory loads a popup that starts hidden, switches Visible while frames run, and
 * reads the names that Entered has added to a list.
 */
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

public sealed class PopupAnimatorTests : UiTest
{
    [Theory]
    [InlineData("none")]
    [InlineData("fade")]
    [InlineData("pop")]
    [InlineData("slideUp")]
    public void A_popup_tells_when_it_has_come_and_gone(string motion)
    {
        var popup = Load($"<node animator='{motion}'><button size='200'/></node>");
        var animator = popup.Get<PopupAnimator>()!;
        var heard = new List<string>();
        animator.Entered += heard.Add;
        Frame(5);
        Assert.Empty(heard);
        Assert.Equal(0, popup.Get<CanvasGroup>()!.Alpha);

        animator.Visible = true;
        Frame(15);
        Assert.Equal(["Visible"], heard);
        Assert.Equal((1f, 1f, 0f), (popup.Get<CanvasGroup>()!.Alpha, popup.Transform.LocalScale.X, popup.Transform.LocalPosition.Y));

        animator.Visible = false;
        if (motion != "none")
        {
            // Two frames are 0.04 seconds, so the popup is still leaving. Its button must already
            // refuse input, and turning back raises a second "Visible" with no "Hidden" between.
            Frame(2);
            Assert.False(popup.InChildren<Button>()!.IsInteractable);
            animator.Visible = true;
            Frame(3);
            Assert.Equal(["Visible", "Visible"], heard);
            animator.Reopen = true;
            Frame(10);
            Assert.Equal(3, heard.Count);
            animator.Visible = false;
        }
        Frame(15);
        // Only the last entry counts, because the motions differ in what they raise before it.
        Assert.Equal("Hidden", heard[^1]);
        Assert.Equal(0, popup.Get<CanvasGroup>()!.Alpha);
        PointAt((RectTransform)popup.Transform);
        Assert.False(World.Pointers.Top.IsValid, "What nobody sees is in the pointer's way.");
    }
}
