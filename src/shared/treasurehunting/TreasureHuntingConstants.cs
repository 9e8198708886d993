namespace Shared.TreasureHunting;

/// <summary>The numbers of slots in the cats' backpack.</summary>
public static class TreasureHuntingConstants
{
    public const int ResourceSlotsCount = 6;
    public const int ItemSlotsCount = 4;
}
