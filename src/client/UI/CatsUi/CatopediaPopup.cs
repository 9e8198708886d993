/*
 * Fills the book with a card for each configured cat of the selected race, in the selected order.
 * A new race or sort order goes through SetupCats, which stores the race, rebuilds the cards and
 * resets the scroll position. ShowCats takes its input from _selectedRace and _sortingMode, so
 * both must be set before it runs.
 */
using System.Numerics;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Dialogs;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using static Game.UI.Common.CatStatusContentComparer;

namespace Game.UI.CatsUi;

/// <summary>The book of all cats, found or not. When it is closed, it remembers the sort order, but not the race.</summary>
[Popup(nameof(CatopediaPopup), PopupPriority.Common, false,
    nameof(CatopediaLockCatPopup), nameof(SuggestUpgradeBuildingPopup), nameof(FindItemPopup))]
public sealed class CatopediaPopup : Popup
{
    [SceneField] private ScrollRect _catopediaContent = null!;
    [SceneField] private CatopediaItem _template = null!;
    [SceneField] private LText _raceName = null!;
    [SceneField] private LText _raceCount = null!;
    [SceneField] private CatopediaSortButton _sortButton = null!;

    private SortingMode _sortingMode;
    private CatRaceModel? _selectedRace;

    public static async Task<CatopediaPopup> TryOpen(bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<CatopediaPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public override void DebugOpen() => Open();

    public void HandleRaceChanged(ToggleRaceView toggle)
    {
        // A bookmark whose race is already shown, like the one for all cats right after opening,
        // neither rebuilds the list nor resets the scroll position.
        if (toggle.Race != _selectedRace) SetupCats(toggle.Race);
    }

    public void OnFilterChanged(SortingMode mode)
    {
        _sortingMode = mode;
        SetupCats(_selectedRace);
    }

    /// <param name="race">Null for all cats.</param>
    public void SetupCats(CatRaceModel? race)
    {
        _selectedRace = race;
        ShowCats();
        // The layout is updated before the position is set, so that the position applies to the
        // new cards. Stopping the movement keeps an earlier swipe from carrying the list on.
        _catopediaContent.Content.UpdateLayout();
        _catopediaContent.StopMovement();
        _catopediaContent.NormalizedPosition = Vector2.One;
    }

    internal override bool PutAway() => _sortButton.PutAway();

    protected override void OnOpen(bool isReopening)
    {
        _sortButton.Setup(OnFilterChanged);
        SetupCats(null);
    }

    /// <summary>
    /// Bypasses SetupCats, so that the race and the scroll position survive a change in the town.
    /// </summary>
    protected override void OnTownChanged() => ShowCats();

    private void ShowCats()
    {
        var race = _selectedRace;
        var models = GameManager.GameArea.Config.Cats.Where(cat => race is null || cat.Race == race);
        var cats = models.GetCatStatusInfo(GetComparer(_sortingMode));
        _catopediaContent.Content.SetupItems(cats, _template);
        _raceName.ChangeTextId(race?.TitleID.Key ?? "race.all.name");
        // Leaves the refresh to the next call, so that the label isn't refreshed with a new
        // "owned" beside an old "total".
        _raceCount.SetTextReplacement("owned", cats.Count(cat => cat.IsSummoned), needRefresh: false);
        _raceCount.SetTextReplacement("total", cats.Count);
    }
}
