/*
 * Describes the possible indicators of a building as objects that read the game's state whenever
 * they are asked. BuildingIndicatorsState lists them by priority and picks the first whose
 * IsVisible is true, and the Indicator for that type draws it and forwards clicks to HandleClick.
 * Because the answers are computed on each read, a content is created once and needs no refresh.
 */
using Game.Assets;
using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings.Indicators;

/// <summary>Says when an indicator is shown over a building, and what a click on the indicator does.</summary>
public abstract class IndicatorContent(Action? handleClick)
{
    public Action? HandleClick => handleClick;
    public abstract bool IsVisible { get; }
}

public abstract class ProgressIndicatorContent(Action? handleClick) : IndicatorContent(handleClick)
{
    /// <summary>From 0 to 1.</summary>
    public abstract float Progress { get; }
    public abstract bool IsCompleted { get; }
}

public sealed class UpgradeProgressIndicatorContent(BuildingState state, Action? handleClick) : ProgressIndicatorContent(handleClick)
{
    public BuildingState State => state;
    public override bool IsVisible => state.IsUnderConstruction;
    /// <summary>
    /// Completion is checked first, so a finished construction has a full bar whatever the timer
    /// says.
    /// </summary>
    public override float Progress => IsCompleted ? 1 : state.Timer.Progress;
    public override bool IsCompleted => state.IsConstructionCompleted;
}

public sealed class ExtractionProgressIndicatorContent : ProgressIndicatorContent
{
    private readonly SpecializationExtraction _specialization;

    public ExtractionProgressIndicatorContent(Building buildingUnit, Action? handleClick) : base(handleClick)
    {
        var (resource, config) = (buildingUnit.Item.ResourceItem, buildingUnit.GameArea.Config);
        var pointers = GameManager.UiSettings.PointerIndicatorSettings;
        State = buildingUnit.State;
        // The building must have this specialization, because the properties below use it without
        // a null check.
        _specialization = buildingUnit.GetSpecialization<SpecializationExtraction>()!;
        ResourceSprite = resource?.Icon.Load();
        // Chosen once, since a building's pointer is asked for in every frame. A resource that is
        // neither the coin nor the food item gets the material sprite.
        ExtractionCompetePointerSprite =
            resource == config.CoinItem ? pointers.MineProductionIsCompleted
            : resource == config.FoodItem ? pointers.FarmProductionIsCompleted
            : pointers.MaterialProductionIsCompleted;
    }

    public BuildingState State { get; }
    public Sprite? ResourceSprite { get; }
    public Sprite? ExtractionCompetePointerSprite { get; }
    public override bool IsVisible => _specialization.CanShowNotification;
    public override float Progress => IsCompleted ? 1 : _specialization.Progress;
    public override bool IsCompleted => _specialization.IsExtractionFinished;
}

public abstract class MarkIndicatorContent(Func<bool>? isVisible, Action? handleClick) : IndicatorContent(handleClick)
{
    /// <summary>
    /// The condition runs on each read, so a red mark for ruins disappears as soon as their
    /// restoration begins. Without a condition the mark stays hidden.
    /// </summary>
    public override bool IsVisible => isVisible?.Invoke() ?? false;
}

/// <summary>
/// Adds nothing to its base, but its distinct type is what leads it to RedMarkIndicator.
/// </summary>
public sealed class RedMarkIndicatorContent(Func<bool>? isVisible, Action? handleClick) : MarkIndicatorContent(isVisible, handleClick);

public sealed class GreenMarkIndicatorContent(Func<bool>? isVisible, Action? handleClick) : MarkIndicatorContent(isVisible, handleClick);

public sealed class RewardIndicatorContent(Func<bool>? isVisible, Action? handleClick) : MarkIndicatorContent(isVisible, handleClick);
