using Game.Gameboard;
using Moxa.Engine.Drawing;

namespace Game.UI.Buildings.Indicators;

/// <summary>What the building has made has priority over its construction.</summary>
public sealed class ExtractionIndicatorsState : BuildingIndicatorsState
{
    private readonly ExtractionProgressIndicatorContent _extractionContent;

    public ExtractionIndicatorsState(BuildingObject building) : base(building)
    {
        _extractionContent = new(Unit, () => (building as ExtractionObject)?.OnExtractionClick(force: false));
        Contents = [_extractionContent, UpgradeContent];
    }

    public override Sprite? GetPointerSprite() =>
        _extractionContent.IsCompleted ? _extractionContent.ExtractionCompetePointerSprite
        : UpgradeContent.IsCompleted ? PointerIndicators.UpgradeIsCompleted
        : null;
}
