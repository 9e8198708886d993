using Game.Gameboard;
using Moxa.Engine.Drawing;

namespace Game.UI.Buildings.Indicators;

/// <summary>For buildings that produce an item. The indicator for a finished product has priority over that for a construction.</summary>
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
