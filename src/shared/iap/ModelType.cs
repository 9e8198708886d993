namespace Shared.IAP;

public enum ModelType
{
    PremiumPack = 0,
    StarterPack = 1,
    PreRegReward = 2,
    RegularPack = 3,
}
