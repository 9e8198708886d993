using Game.UI.Shop;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>The "+" button of a counter, with the page of the shop that the button opens.</summary>
public sealed class OpenShopButton : UiComponent
{
    [SceneField] public ShopPopup.Page Page { get; private set; }

    public Selectable Button => Object.InParents<Selectable>()!;
}
