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
        // Only the pixels take time.
        for (var frame = 0; frame < 2000; frame++) budget.Add(milliseconds / 1000 * MathF.Pow(budget.Sharpness / 0.5f, 2));
        Assert.Equal(sharpness, budget.Sharpness, 0.01f);
    }

    [Fact]
    public void On_a_monitor_that_waits_for_whole_frames_the_picture_doesnt_go_back_and_forth()
    {
        const double refresh = 1 / 59.9;
        var (budget, seen) = (new PixelBudget(), new List<float>());
        for (var frame = 0; frame < 2000; frame++)
        {
            budget.Add((float)(Math.Ceiling(0.012 * Math.Pow(budget.Sharpness / 0.5, 2) / refresh) * refresh));
            if (seen.LastOrDefault() != budget.Sharpness) seen.Add(budget.Sharpness);
        }
        Assert.Equal(seen.Order(), seen);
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
