using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Brings the particles below it in front of what lies behind them on their popup.</summary>
public sealed class ParticleSystemSortOrderFixer : UiComponent
{
    protected override void OnCreated() => Transform.ValidateParticlesSortingOrder();
}
