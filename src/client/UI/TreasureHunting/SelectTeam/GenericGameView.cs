using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>The panel for a hunt: the energy that the team brings, and the cats that clear the board's obstacles for less energy.</summary>
public sealed class GenericGameView : GameView
{
    [SceneField] private Label _energyLabel = null!;
    [SceneField] private Slider _energyBar = null!;
    [SceneField] private ItemsScrollView _recommendedCatsView = null!;

    /// <summary>Shown when there are no recommended cats.</summary>
    [SceneField] private SceneObject _noRecommendation = null!;

    private IReadOnlyList<CatData> _recommendedCats = [];
    private long _shownEnergy;

    public override bool IsCatEnergyVisible => true;

    public override void Setup(IThManager manager)
    {
        IsVisible = manager is TreasureHuntingManager;
        if (manager is not TreasureHuntingManager hunts) return;
        base.Setup(manager);
        _recommendedCats = hunts.GetRecommendedCats();
        _recommendedCatsView.Setup<CatStatus.Content, RecommendedCatView>(_recommendedCats.GetCatStatusInfo());
        _noRecommendation.SetActive(_recommendedCats.Count == 0);
    }

    public override bool IsCatRecommended(CatData model) => _recommendedCats.Contains(model);

    public Task HandleGameStart() => StartGame(cats => new TreasureHuntingManager.StartGame(cats));

    protected override void GameViewUpdate()
    {
        _shownEnergy = SumEnergy();
        _energyLabel.Text = _shownEnergy.FormatCounterText();
        _energyBar.Value = _shownEnergy / (float)Math.Max(1, SelectedContent.Sum(slot => slot.EnergyTotal));
    }

    protected override void OnFrame(float seconds)
    {
        if (SumEnergy() != _shownEnergy) GameViewUpdate();
    }

    private long SumEnergy()
    {
        // Called in every frame, so this is a loop, and not a query that allocates.
        long sum = 0;
        foreach (var slot in SelectedContent) sum += slot.EnergyCurrent;
        return sum;
    }
}
