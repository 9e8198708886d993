namespace Shared.IAP;

/// <summary>The kinds of products in the shop.</summary>
public enum ModelType
{
    PremiumPack = 0,

    /// <summary>Special packs that are offered until the player has bought one of them.</summary>
    StarterPack = 1,
    PreRegReward = 2,

    /// <summary>Special packs that are offered after the player has bought a starter pack.</summary>
    RegularPack = 3,
}
