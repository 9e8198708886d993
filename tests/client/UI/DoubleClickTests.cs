/*
 * Clicks the same pixel twice with a changing pause between, and checks what the second click does
 * to the screen that the first one has brought. One test looks for screens whose own buttons lie
 * under the pointer, the other for a dialog that closes when the player clicks beside it. Both run
 * on a town of twelve days that owns a single piece of material, so the town hall upgrade leads to
 * the dialog about missing resources.
 */
using System.Numerics;
using Game.UI;
using Game.UI.Buildings;
using Game.UI.Dialogs;
using Game.Utility;
using Moxa.Content.Pictures;

namespace ClientTests;

public sealed class DoubleClickTests
{
    /// <summary>
    /// The two clicks hit the button of a screen at a place, given as parts of its size, where another screen has a button, too.
    /// </summary>
    [Theory]
    [InlineData("BuildingUpgradePopup.TownHall", "UpgradeButton", 0.1f, 0.9f, "NotEnoughResourcesPopup")]
    [InlineData("FindItemPopup", "Shop/GoButton", 0.1f, 0.1f, "ShopPopup")]
    [InlineData("HudPanel", "ArchCotopedialBTN", 0.5f, 0.5f, "CatopediaPopup")]
    [InlineData("HudPanel", "SettingsButton", 0.5f, 0.5f, "SettingsPopup")]
    public void A_double_click_opens_a_screen_and_does_nothing_there(string sample, string button, float x, float y, string opened)
    {
        using var town = TestTown.Settled(days: 12);
        town.SetOwned(town.Area.Config.MaterialsItem, 1);
        var glints = town.Area.CurrentPremium.Amount;
        // The pause is counted in frames of 1/60 s, so it runs from about 0.03 s (2 frames) to
        // 0.47 s (28 frames).
        foreach (var rest in (ReadOnlySpan<int>)[2, 12, 20, 28])
        {
            town.Until(PopupSample.MakeRoom);
            var screen = PopupSample.Find(sample)!;
            _ = screen.Open();
            town.Until(() => screen.FindShown() is { IsOpened: true });
            town.Run(seconds: 0.5);
            var target = town.Find($"{screen.Popup.Name}/{button}")!;
            // The pixel is worked out before the first click and kept, since the button may be
            // covered or gone by the second. The parts count from the rectangle's Min corner: 0.1
            // and 0.9 of a 200 by 100 button are 20 and 90 units from it.
            var pixel = town.World.Canvases.ToPixels(target.ToWorld(new(target.Rect.Min + target.Size * new Vector2(x, y), 0)));
            town.ClickPixel(pixel);
            for (var frame = 0; frame < rest; frame++) town.World.Step(1 / 60f);
            town.ClickPixel(pixel);
            town.Run(seconds: 1);
            Assert.Equal(opened, town.Game.UI.GetTopOpenedPopup(UIManager.Layers.Ui)?.GetType().Name);
            // An unchanged premium balance shows that the second click has bought nothing in the
            // new screen.
            Assert.Equal(glints, town.Area.CurrentPremium.Amount);
        }
    }

    [Fact]
    public void A_double_click_beside_a_dialog_that_stands_on_another_closes_only_the_upper_one()
    {
        using var town = TestTown.Settled(days: 12);
        town.SetOwned(town.Area.Config.MaterialsItem, 1);
        _ = PopupSample.Find("BuildingUpgradePopup.TownHall")!.Open();
        town.UntilShown<BuildingUpgradePopup>();
        town.Click("BuildingUpgradePopup/UpgradeButton");
        town.UntilShown<NotEnoughResourcesPopup>();
        town.ClickPixel(new(40, 500));
        town.Run(seconds: 0.3);
        // The second click goes where the pointer already is, so both land on the same spot beside
        // the dialogs.
        town.ClickPixel(town.Hand.Pointer);
        town.Run(seconds: 1);
        Assert.Null(town.Shown<NotEnoughResourcesPopup>());
        Assert.NotNull(town.Shown<BuildingUpgradePopup>());
    }
}
