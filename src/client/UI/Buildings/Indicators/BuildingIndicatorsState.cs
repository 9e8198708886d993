using Game.Assets;
using Game.Gameboard;
using Game.Managers;
using Game.Utility;
using Moxa.Engine.Drawing;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings.Indicators;

/// <summary>Decides which indicator a kind of building shows. It is asked in every frame, so it must not allocate.</summary>
public abstract class BuildingIndicatorsState
{
    protected BuildingIndicatorsState(BuildingObject buildingObject)
    {
        (BuildingObject, Unit) = (buildingObject, buildingObject.Unit!);
        UpgradeContent = new(Unit.State, buildingObject.TryConstructionComplete);
    }

    protected BuildingObject BuildingObject { get; }
    protected Building Unit { get; }
    protected BuildingPointerIndicatorSettings PointerIndicators { get; } = GameManager.UiSettings.PointerIndicatorSettings;
    protected UpgradeProgressIndicatorContent UpgradeContent { get; }

    /// <summary>All indicators that the building may show, the most important first.</summary>
    protected IndicatorContent[] Contents { get; init; } = [];

    protected bool CanBeRestored => Unit is { State: { IsRuins: true, IsUnderConstruction: false }, IsBlocked: false };

    public IReadOnlyList<IndicatorContent> GetIndicatorsContent() => Contents;

    /// <summary>The first of the <see cref="Contents"/> that is visible now; null if none is.</summary>
    public IndicatorContent? GetActualIndicatorsContent()
    {
        foreach (var content in Contents)
            if (content.IsVisible) return content;
        return null;
    }

    /// <summary>The icon of the pointer to the building while it is off the screen; null for no pointer.</summary>
    public virtual Sprite? GetPointerSprite() =>
        UpgradeContent.IsCompleted ? PointerIndicators.UpgradeIsCompleted : CanBeRestored ? PointerIndicators.RedAttention : null;

    protected void OpenUpgradePopup() => _ = BuildingUpgradePopup.TryOpen(Unit).HandleErrors();
}

/// <summary>For houses and other buildings that are only built, restored and upgraded.</summary>
public sealed class BuildingSimpleIndicatorsState : BuildingIndicatorsState
{
    public BuildingSimpleIndicatorsState(BuildingObject building) : base(building) =>
        Contents = [UpgradeContent, new RedMarkIndicatorContent(() => CanBeRestored, OpenUpgradePopup)];
}

/// <summary>For the museum, which has no indicators.</summary>
public sealed class MuseumIndicatorsState(BuildingObject building) : BuildingIndicatorsState(building)
{
    public override Sprite? GetPointerSprite() => null;
}
