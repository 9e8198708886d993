/*
 * Checks three calculations of the HUD by numbers alone, without a town: how an amount is split
 * over flying icons, how helpers share a yield, and where a tooltip is placed.
 */
using System.Numerics;
using Game.UI.Main;
using Moxa.Engine.Ui;

namespace ClientTests;

public class HudFormulaTests
{
    private static readonly Rect _screen = new(-500, -500, 1000, 1000);

    /// <summary>
    /// The remainder goes to the first icons: 7 over five is 1 each with 2 left over. An amount of
    /// 3 gives three icons, and none that carries zero.
    /// </summary>
    [Theory, InlineData(7, new long[] { 2, 2, 1, 1, 1 }), InlineData(3, new long[] { 1, 1, 1 })]
    public void An_amount_is_split_over_five_icons_at_most(long amount, long[] carried) =>
        Assert.Equal(carried, FlyingContentPanel.Split(amount, 5));

    /// <summary>
    /// The expected shares follow 20 * amount / income, with 1 as the least: 20 * 100 / 50 = 40.
    /// After two of them 20 is left, and the third helper still gets a full 40. At an income of 40,
    /// two shares of 50 leave nothing, so the third gets none.
    /// </summary>
    [Theory]
    [InlineData(100, 50, new long[] { 40, 40, 40 })]
    [InlineData(100, 40, new long[] { 50, 50 })]
    [InlineData(2, 1000, new long[] { 1, 1 })]
    [InlineData(100, 0, new long[] { 1, 1, 1 })]
    public void Three_helpers_share_a_yield_until_exactly_nothing_is_left(long amount, long income, long[] shares) =>
        Assert.Equal(shares, CatBonuses.ExtractionShares(amount, income, [20, 20, 20]));

    /// <summary>
    /// The centre lies 50 plus half the tooltip's size from the pointer: 100 above it or 150 beside
    /// it. At x = 480 it is held at 400, so that the right edge ends at 500. At y = 400 there is no
    /// room above, so it moves to the left, or to the right if the left has none.
    /// </summary>
    [Theory]
    [InlineData(PreferablePosition.Top, 0, 0, 0, 100)]
    [InlineData(PreferablePosition.Top, 480, 0, 400, 100)]
    [InlineData(PreferablePosition.Top, 0, 400, -150, 450)]
    [InlineData(PreferablePosition.Top, -400, 400, -250, 450)]
    [InlineData(PreferablePosition.Right, 0, -490, 150, -450)]
    [InlineData(PreferablePosition.Right, 300, 0, 150, 0)]
    [InlineData(PreferablePosition.Left, -300, 490, -150, 450)]
    public void A_tooltip_stays_beside_the_pointer_and_on_screen(PreferablePosition side, int x, int y, int centreX, int centreY) =>
        Assert.Equal(new Vector2(centreX, centreY), Tooltip.Place(new(200, 100), new(x, y), _screen, side, offset: 50));
}
