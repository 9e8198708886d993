namespace Shared.IAP;

/// <summary>A product's part in the shop.</summary>
public enum ModelType
{
    PremiumPack = 0,

    /// <summary>Special packs until the player has bought one.</summary>
    StarterPack = 1,
    PreRegReward = 2,

    /// <summary>Special packs from then on.</summary>
    RegularPack = 3,
}
