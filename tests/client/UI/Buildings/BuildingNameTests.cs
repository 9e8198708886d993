/*
 * Clicks a building and checks that the popup shows the localized title and then the level, and
 * that it goes away when the selection ends.
 */
using Game.Localization;
using Game.UI.Buildings;

namespace ClientTests;

public sealed class BuildingNameTests : IDisposable
{
    private readonly TestTown _town = new();

    public void Dispose() => _town.Dispose();

    [Fact]
    public void A_selected_building_shows_its_name_and_level()
    {
        // Passes over blocked buildings and those at level 0, so the expected level text has a
        // number from 1 up.
        var building = _town.View.Buildings.First(b => b.Unit is { IsBlocked: false, State.Level: > 0 });
        _town.Click(building.Transform.Position);
        _town.Until(() => _town.Game.UI.FindOpenedPopup<BuildingNamePopup>() is { IsOpened: true });

        var texts = _town.Game.UI.FindOpenedPopup<BuildingNamePopup>()!.Object.AllInChildren<LText>().Select(text => text.Text);
        Assert.Equal([_town.Game.Localization.Get(building.Item.TitleID), $"Level {building.Unit!.State.Level}"], texts);

        _town.View.StopSelection();
        _town.Until(() => _town.Game.UI.FindOpenedPopup<BuildingNamePopup>() is null);
    }
}
