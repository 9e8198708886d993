using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>A cat that clears one of the board's obstacles for less energy. Shown even if the cat doesn't live in the town yet.</summary>
public sealed class RecommendedCatView : UiComponent, IContentSetup<CatStatus.Content>, IIndexSetup
{
    [SceneField] private CatView _catView = null!;

    public void Setup(CatStatus.Content content) => _catView.Setup(content);

    // Keeps the template's name, by which the story finds this object. CatView.SetupName would use the name of a team slot.
    public void SetupName(string prefix, int index) => Object.Name = prefix;
}
