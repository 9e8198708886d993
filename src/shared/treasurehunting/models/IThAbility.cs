using Shared.Assets;

namespace Shared.TreasureHunting.Models;

/// <summary>What somebody can do on a treasure hunt, if anything.</summary>
public interface IThAbility
{
    bool IsThAbility { get; }
    TreasureHuntingAbility ThAbilityType { get; }
    TreasureHuntingAbilityModel? ThAbilityModel { get; }
    SpriteRef ThSpriteRef { get; }
}
