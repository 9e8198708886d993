using Game.Assets;
using Moxa.Engine.Drawing;
using Shared.Assets;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>A cat's skill on the board: the tiles it may act on, what it does to them, and how often.</summary>
public abstract class Ability(IThAbility content)
{
    public IThAbility Content { get; } = content;
    public TreasureHuntingAbilityModel Model { get; } = content.ThAbilityModel!;

    /// <summary>The uses that are left.</summary>
    public int Attempts { get; private set; } = content.ThAbilityModel!.Attempts;

    public TreasureHuntingAbility Type => Model.Type;
    public TextParams Description => Model.GetDescription();
    public Sprite? Icon => Content.ThSpriteRef.Load();
}
