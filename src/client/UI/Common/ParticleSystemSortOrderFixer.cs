using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Lets the popup draw the particles below this object, which would otherwise be hidden behind the popup.</summary>
public sealed class ParticleSystemSortOrderFixer : UiComponent
{
    protected override void OnCreated() => Transform.ValidateParticlesSortingOrder();
}
