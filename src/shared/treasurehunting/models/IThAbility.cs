using Shared.Assets;

namespace Shared.TreasureHunting.Models;

/// <summary>The ability that a cat's skill gives the team on treasure hunts. Some skills have none.</summary>
public interface IThAbility
{
    bool IsThAbility { get; }
    TreasureHuntingAbility ThAbilityType { get; }
    TreasureHuntingAbilityModel? ThAbilityModel { get; }
    SpriteRef ThSpriteRef { get; }
}
