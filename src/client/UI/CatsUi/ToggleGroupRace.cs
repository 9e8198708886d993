/*
 * Rebuilds the bookmarks each time it is enabled, from the races found among the configured cats,
 * and switches on the first.
 */
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>The bookmarks of the Catopedia: one for all cats, and one for each race that has cats.</summary>
public sealed class ToggleGroupRace : UiComponent
{
    [SceneField] private RectTransform _tabs = null!;
    [SceneField] private ToggleRaceView _tabTemplate = null!;

    [SceneField] public float MinToggleWidth { get; private set; } = 320;
    [SceneField] public float MaxToggleWidth { get; private set; } = 450;
    [SceneField] public float AnimationDuration { get; private set; } = 0.3f;

    protected override void OnEnabled()
    {
        var cats = GameManager.GameArea.Config.Cats;
        // The nullable return type allows the null in front, which stands for all cats.
        var races = cats.Select(CatRaceModel? (cat) => cat.Race).Distinct().Prepend(null);
        var contents = races.Select(race => new ToggleRaceView.Content(race, cats.Count(cat => race is null || cat.Race == race)));
        // Index 0 is the bookmark for all cats, which exists even if no cats are configured.
        _tabs.SetupItems([.. contents], _tabTemplate)[0].IsOn = true;
    }
}
