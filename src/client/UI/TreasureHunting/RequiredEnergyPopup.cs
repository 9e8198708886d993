using Game.Assets;
using Game.GameCamera;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.TreasureHunting;

/// <summary>
/// Shows over the selected tile how much energy it costs, and then the progress of the digging. Stays open for the whole game.
/// </summary>
[Popup(nameof(RequiredEnergyPopup))]
public sealed class RequiredEnergyPopup : GamePopup
{
    /// <summary>
    /// How much of the prices' panel lies on the team's side of the tile, as a fraction of its width. With more, it would hide the cats.
    /// </summary>
    private const float TeamSide = 0.23f;

    [SceneField] private RectTransform _prices = null!;
    [SceneField] private SceneObject _requiredEnergy = null!;
    [SceneField] private Label _requiredEnergyLabel = null!;
    [SceneField] private Image _energyImage = null!;
    [SceneField] private SceneObject _bonusRequiredEnergy = null!;
    [SceneField] private Label _bonusRequiredEnergyLabel = null!;
    [SceneField] private Image _modificator = null!;
    [SceneField] private SceneObject _orLabel = null!;
    [SceneField] private Slider _progress = null!;
    [SceneField] private RectTransform _progressPlace = null!;

    /// <summary>
    /// The tail that points from the price to the tile. Hidden if there are two prices, because it would point at another tile.
    /// </summary>
    [SceneField] private RectTransform _tail = null!;

    private Tile? _tile;
    private int _price;

    private static TreasureHuntingGame Manager => GameManager.Instance.TreasureHuntingGame;

    protected override Rect Body
    {
        get
        {
            var shown = _progress.Object.ActiveSelf ? _progressPlace : _prices;
            return new(shown.AnchoredPosition + shown.Rect.Min, shown.AnchoredPosition + shown.Rect.Max);
        }
    }

    public static async Task<RequiredEnergyPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<RequiredEnergyPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }

    public override void DebugOpen()
    {
        Open();
        ShowPrice(7);
        ShowReducedPrice(2, GameManager.GameArea.Config.Cats[0], isInTeam: true);
    }

    public void Setup(Tile? tile)
    {
        Clean();
        _tile = tile;
        if (tile is null or { IsWalkable: true }) return;
        ShowPrice(tile.RequiredEnergy);
        // Many obstacles cost less energy if a certain cat is in the team.
        if (Manager.DataProvider.IsGenericMode && tile is { HasObstacle: true, CatToReduceEnergy: { } cat })
            ShowReducedPrice(tile.ReducedRequiredEnergy, cat, Manager.Group.HasCat(cat));
        Attach(tile.Object);
        LeaveTeamInSight(tile);
    }

    public void Clean()
    {
        _requiredEnergy.SetActive(false);
        _bonusRequiredEnergy.SetActive(false);
        _orLabel.SetActive(false);
        HideProgress();
    }

    public void ShowProgress()
    {
        UpdateProgress(0);
        _progress.Object.SetActive(true);
    }

    public void UpdateProgress(float value) => _progress.Value = value;
    public void HideProgress() => _progress.Object.SetActive(false);

    public void DemolishTile()
    {
        if (_tile is not { IsAlive: true } tile) return;
        // In a dungeon, a single cat clears an obstacle or a chest, and the team stays on the tile next to it.
        if (Manager.DataProvider.IsDungeonMode && (tile.HasObstacle || tile.HasChest)) DemolishTileWithBonus();
        else if (Manager.TryStartClearing(tile)) Clean();
    }

    public void DemolishTileWithBonus()
    {
        if (_tile is { IsAlive: true } tile && Manager.TryStartClearingWithModificator(tile)) Clean();
    }

    protected override void OnOpen(bool isReopening) => Setup(null);

    protected override void OnFrameUpdate()
    {
        // A booster or an ability may have opened the tile, or taken its obstacle away.
        if (_requiredEnergy.ActiveSelf && _tile is { } tile && (tile.IsWalkable || tile.RequiredEnergy != _price)) Setup(tile);
    }

    private void LeaveTeamInSight(Tile tile)
    {
        var camera = CameraManager.MainCamera!;
        var isTeamLeft = camera.PointOnCanvas(Manager.Group.Transform.Position).X < camera.PointOnCanvas(tile.Transform.Position).X;
        var middle = isTeamLeft ? TeamSide : 1 - TeamSide;
        _prices.Pivot = _prices.Pivot with { X = middle };
        _tail.AnchorMin = _tail.AnchorMax = _tail.AnchorMin with { X = middle };
    }

    private void ShowPrice(int energy)
    {
        var settings = Manager.DataProvider.Settings;
        _price = energy;
        _requiredEnergy.SetActive(true);
        _tail.Object.SetActive(true);
        _requiredEnergyLabel.Text = $"{energy}";
        _energyImage.Sprite = settings.HudEnergySprite;
        _progress.Fill!.Object.Get<Image>()!.Sprite = settings.HudEnergySliderNormalSprite;
    }

    /// <param name="isInTeam">
    /// Whether the cat is in the team. If not, the button is grey, but a click still says which cat is missing.
    /// </param>
    private void ShowReducedPrice(int energy, CatData cat, bool isInTeam)
    {
        _bonusRequiredEnergy.SetActive(true);
        _bonusRequiredEnergy.Get<UiSelectable>()!.SetState(isInTeam ? SelectableState.Normal : SelectableState.Disabled);
        _bonusRequiredEnergyLabel.Text = $"{energy}";
        _modificator.Sprite = cat.Icon.Load();
        _modificator.Material = UiSettings.GetGrayscaleMaterial(!isInTeam);
        _orLabel.SetActive(true);
        _tail.Object.SetActive(false);
    }
}
