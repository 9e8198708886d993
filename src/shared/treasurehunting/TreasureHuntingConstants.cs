namespace Shared.TreasureHunting;

/// <summary>How much the cats' backpack shows.</summary>
public static class TreasureHuntingConstants
{
    public const int ResourceSlotsCount = 6;
    public const int ItemSlotsCount = 4;
}
