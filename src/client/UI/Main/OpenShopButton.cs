using Game.UI.Shop;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>The "+" of a counter: it knows the page of the shop on which there is more.</summary>
public sealed class OpenShopButton : UiComponent
{
    [SceneField] public ShopPopup.Page Page { get; private set; }

    public Selectable Button => Object.InParents<Selectable>()!;
}
