/*
 * Holds one optional picture for each reason to point at a building, and no logic that chooses
 * between them. A picture that the settings leave out stays null, so code that shows one has to
 * allow for that.
 */
using Moxa.Engine.Drawing;

namespace Game.Assets;

/// <summary>The pictures of the pointer to a building that is off the screen.</summary>
public sealed record BuildingPointerIndicatorSettings
{
    public Sprite? RedAttention { get; init; }
    public Sprite? GreenAttention { get; init; }
    public Sprite? UpgradeCanBeStarted { get; init; }
    public Sprite? UpgradeIsCompleted { get; init; }
    public Sprite? AdventureIsCompleted { get; init; }
    public Sprite? TreasureIsFull { get; init; }
    public Sprite? BarnIsFull { get; init; }
    public Sprite? StorageIsFull { get; init; }
    public Sprite? WarehouseIsFull { get; init; }
    public Sprite? FarmProductionIsCompleted { get; init; }
    public Sprite? MineProductionIsCompleted { get; init; }
    public Sprite? MaterialProductionIsCompleted { get; init; }
    public Sprite? DailyRewardAttention { get; init; }
}
