using Moxa.Desktop.Drawing;

namespace DesktopTests;

public class PixelBudgetTests
{
    private const float Thirtieth = 1 / 30f;

    [Theory]
    [InlineData(8, 0, 0.9)]
    [InlineData(12, 0, 0.8)]
    [InlineData(50, 0, 0.5)]
    [InlineData(1, 28, 0.9)]        // where other work takes the time, fewer pixels would save none
    [InlineData(6, 20, 0.7)]
    public void In_a_few_seconds_the_town_is_as_sharp_as_thirty_frames_a_second_allow(float pixels, float rest, float sharpness)
    {
        var (budget, time, settled) = (new PixelBudget(), 0f, 0f);
        while (time < 60)
        {
            var (before, frame) = (budget.Sharpness, Milliseconds(budget, pixels, rest) / 1000);
            budget.Add(frame);
            time += frame;
            if (budget.Sharpness != before) settled = time;
        }
        Assert.Equal(sharpness, budget.Sharpness, 0.01f);
        Assert.InRange(settled, 0, 5);
    }

    [Fact]
    public void On_a_monitor_that_waits_for_whole_frames_the_picture_doesnt_go_back_and_forth()
    {
        const double refresh = 1 / 59.9;
        var (budget, seen) = (new PixelBudget(), new List<float>());
        for (var frame = 0; frame < 2000; frame++)
        {
            budget.Add((float)(Math.Ceiling(Milliseconds(budget, 12, 0) / 1000 / refresh) * refresh));
            if (seen.LastOrDefault() != budget.Sharpness) seen.Add(budget.Sharpness);
        }
        Assert.Equal(seen.OrderDescending(), seen);
    }

    [Fact]
    public void A_view_that_takes_too_long_gets_fewer_pixels_until_it_is_quick_again()
    {
        var budget = new PixelBudget();
        for (var frame = 0; frame < 200; frame++) budget.Add(0.04f);
        Assert.Equal(0.5f, budget.Sharpness);
        for (var frame = 0; frame < 200; frame++) budget.Add(0.005f);
        Assert.Equal(0.9f, budget.Sharpness);
    }

    [Fact]
    public void Frames_in_which_something_was_loaded_dont_count()
    {
        var budget = new PixelBudget();
        for (var frame = 0; frame < 200; frame++) budget.Add(frame % 3 == 0 ? 0.3f : 0.02f);
        Assert.Equal(0.9f, budget.Sharpness);
    }

    [Fact]
    public void What_was_tried_in_vain_is_tried_less_and_less()
    {
        var (budget, changes) = (new PixelBudget(), 0);
        for (var frame = 0; frame < 20_000; frame++)
        {
            var before = budget.Sharpness;
            // Frames are fast enough to try a sharper picture, but then they take too long.
            budget.Add(budget.Sharpness > 0.55f ? Thirtieth * 1.1f : 0.025f);
            if (budget.Sharpness != before) changes++;
        }
        Assert.InRange(changes, 4, 24);
    }

    [Fact]
    public void It_comes_to_rest_though_no_two_frames_take_the_same_time()
    {
        var (budget, random, changes) = (new PixelBudget(), new Random(1), 0);
        var load = 0f;
        for (var frame = 0; frame < 20_000; frame++)
        {
            var before = budget.Sharpness;
            // Act as if other programs came and went: they change a frame's time by some per cent, for a second or two.
            load = 0.98f * load + 0.02f * (random.NextSingle() - 0.5f);
            budget.Add(Milliseconds(budget, 12, 4) / 1000 * (1 + load));
            if (budget.Sharpness != before) changes++;
        }
        Assert.InRange(changes, 0, 24);
    }

    /// <param name="pixels">The time that the pixels take at a sharpness of 0.5, in milliseconds.</param>
    /// <param name="rest">The time that everything else in a frame takes, in milliseconds.</param>
    private static float Milliseconds(PixelBudget budget, float pixels, float rest) => rest + pixels * MathF.Pow(budget.Sharpness / 0.5f, 2);
}
