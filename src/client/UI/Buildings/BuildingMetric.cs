using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using static Shared.GameArea.Buildings.BuildingUpgradeMetrics;

namespace Game.UI.Buildings;

/// <summary>Shows one number of a building, such as its capacity, as a bar. The bar is full at the building's last level.</summary>
public sealed class BuildingMetric : UiComponent, IContentSetup<BuildingMetric.Content>, IIndexSetup
{
    /// <param name="Info">Whether the row shows only the current value, and not what an upgrade adds.</param>
    public sealed record Content(State State, bool Info, bool CanUpgrade)
    {
        /// <summary>The item that the building makes or stores.</summary>
        public Item? Resource { get; init; }
    }

    private const string Prefix = "building.metric.", NamePostfix = ".name", ValuePostfix = ".value", UpgradePostfix = ".upgrade";

    [SceneField] private Image _icon = null!;
    [SceneField] private LText _nameText = null!;
    [SceneField] private LText _statusText = null!;
    /// <summary>The bar. Its second fill shows the value at the next level.</summary>
    [SceneField] private Slider _statusSlider = null!;
    /// <summary>The colour of values that include a bonus: an amber that is dark enough to be read on the light background.</summary>
    [SceneField] private Color _bonusColor = Color.Parse("#B0650F");

    /// <summary>Returns a row for each number of the building's current level.</summary>
    public static IEnumerable<Content> RowsOf(Building building, bool info) => building.State.Metrics.GetMetrics()
        .Select(state => new Content(state, info, !building.IsMaxLevelReached) { Resource = building.Item.ResourceItem });

    public void Setup(Content content)
    {
        var state = content.State;
        var showsNext = content is { Info: false, CanUpgrade: true };
        var values = new Dictionary<string, object?>
        {
            ["current"] = Format(state.Current, state.IncludeBonus),
            ["delta"] = Format(state.Next - state.Current, state.IncludeBonus),
        };
        if (state.HasId) values["id"] = content.Info ? state.InfoId : state.UpgradeId;
        _icon.Show(GetIcon(content));
        _nameText.ChangeTextId(Prefix + state.Name + NamePostfix);
        _statusText.SetTextParams(TextParams.Format(Prefix + state.Name + (showsNext ? UpgradePostfix : ValuePostfix), values));
        (_statusSlider.Max, _statusSlider.Value, _statusSlider.SecondValue) = (state.Max, state.Current, showsNext ? state.Next : 0);
    }

    public void SetupName(string prefix, int index) { }

    private string Format(long value, bool includesBonus)
    {
        if (!includesBonus) return value.ToPlainText();
        var (red, green, blue) = ((int)(_bonusColor.R * 255), (int)(_bonusColor.G * 255), (int)(_bonusColor.B * 255));
        return $"<color=#{red:X2}{green:X2}{blue:X2}>{value.ToPlainText()}</color>";
    }

    private Sprite? GetIcon(Content content) => content is { State.Name: MetricName.ResourceCapacity, Resource: { } resource }
        ? resource.Icon.Load()
        : World.Canvases.Theme.FindSprite(content.State.Name switch
        {
            MetricName.Level => "arrow_up",
            MetricName.ResourceCapacity => "backpack",
            MetricName.ResourceIncome => "clock",
            MetricName.CatCapacity => "paw",
            MetricName.CatHealingRate => "energy",
            MetricName.TownHallDailyReward => "gem",
            _ => "quest",
        });
}
