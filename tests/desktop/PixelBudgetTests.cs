using Moxa.Desktop.Drawing;

namespace DesktopTests;

public class PixelBudgetTests
{
    [Theory]
    [InlineData(8, 0.9)]        // milliseconds at half of the window's pixels each way
    [InlineData(12, 0.7)]
    [InlineData(50, 0.5)]
    public void The_town_is_drawn_as_finely_as_thirty_frames_a_second_allow(float milliseconds, float sharpness)
    {
        var budget = new PixelBudget();
        // Nothing but the pixels takes time.
        for (var frame = 0; frame < 2000; frame++) budget.Add(milliseconds / 1000 * MathF.Pow(budget.Sharpness / 0.5f, 2));
        Assert.Equal(sharpness, budget.Sharpness, 0.01f);
    }

    [Fact]
    public void A_view_that_takes_too_long_gets_fewer_pixels_again()
    {
        var budget = new PixelBudget();
        for (var frame = 0; frame < 2000; frame++) budget.Add(0.005f);
        Assert.Equal(0.9f, budget.Sharpness);
        for (var frame = 0; frame < 2000; frame++) budget.Add(0.04f);
        Assert.Equal(0.5f, budget.Sharpness);
    }
}
