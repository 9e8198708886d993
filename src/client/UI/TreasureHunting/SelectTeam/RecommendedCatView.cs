using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>A cat that knows its way round one of the board's obstacles, whether it lives in the town yet or not.</summary>
public sealed class RecommendedCatView : UiComponent, IContentSetup<CatStatus.Content>, IIndexSetup
{
    [SceneField] private CatView _catView = null!;

    public void Setup(CatStatus.Content content) => _catView.Setup(content);

    // Keeps the template's name, because the story finds it by that. A plain CatView would take the name of a team slot.
    public void SetupName(string prefix, int index) => Object.Name = prefix;
}
