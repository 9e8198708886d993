using Game.Assets;
using Game.Rendering;
using Game.Sound;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Sound;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Game.TreasureHunting;

/// <summary>The templates for the tiles of one style. Each tile uses one of them at random.</summary>
public sealed record TileSet(TreasureHuntingTileSet Type, IReadOnlyList<Template> Tiles);

/// <summary>The effect that an ability puts on a tile. A looping effect is a mark, which stays until the tile is cleared.</summary>
public sealed record AbilitySettings(TreasureHuntingAbility Type, Template? Template);

/// <summary>What a found part of a booster looks like.</summary>
public sealed record BoosterSettings(ThBoosterType Type, Template? Template);

public enum DecorationType { Small = 0, Edge = 1, Wall = 2, Column = 3, EdgeDark = 4, Corner = 5 }

public sealed record DecorationSettings(DecorationType Type, IReadOnlyList<Template>? Templates)
{
    public Template? GetRandom() => Templates?.RandomOrDefault();
}

/// <summary>How a board looks, sounds and moves. Hunts have one of these, and dungeons another. Durations are seconds.</summary>
public sealed record TreasureHuntingGameSettings : ISettings
{
    /// <summary>The fill of the energy bar up to 20, 50 and 100 percent.</summary>
    public Sprite? HudEnergySliderWarningSprite { get; init; }
    public Sprite? HudEnergySliderAttentionSprite { get; init; }
    public Sprite? HudEnergySliderNormalSprite { get; init; }
    public Sprite? HudEnergySprite { get; init; }

    /// <summary>A dungeon room takes one of these looks at random.</summary>
    public IReadOnlyList<RenderSettings> RenderSettings { get; init; } = [];

    /// <summary>The board's light, sky and music, which begin when the camera leaves the town.</summary>
    public RenderSettings? Look { get; init; }
    public Material? Backdrop { get; init; }
    public AudioClip? Music { get; init; }

    /// <summary>The distance between the centres of two tiles.</summary>
    public int TileSize { get; init; } = 5;
    public IReadOnlyList<TileSet> TileSets { get; init; } = [];

    /// <summary>Flies from tile to tile when an ability or a booster acts.</summary>
    public Template? UseAbilityFxTemplate { get; init; }
    public float AbilityEffectStartDuration { get; init; } = 0.5f;
    public float AbilityEffectFlyDuration { get; init; } = 1;
    public float AbilityEffectStopDuration { get; init; } = 0.5f;
    public IReadOnlyList<AbilitySettings> AbilityEffects { get; init; } = [];

    public Template? DemolishFxTemplate { get; init; }
    public Template? ObstacleDemolishFxTemplate { get; init; }

    /// <summary>Effects: when a tile opens, when it held items, when it held a required target, when the team comes or goes.</summary>
    public Template? ClearFxTemplate { get; init; }
    public Template? FindFxTemplate { get; init; }
    public Template? GoalFxTemplate { get; init; }
    public Template? TeleportFxTemplate { get; init; }

    public Material? ResistObstacleMaterial { get; init; }
    public AudioClipGroup? ObstacleDemolishSound { get; init; }

    /// <summary>The time from the start of a dig until its obstacle begins to vanish.</summary>
    public float RemoveObstacleDelayPeriod { get; init; }

    public IReadOnlyList<BoosterSettings> Boosters { get; init; } = [];
    public Template? EmptyChestEffect { get; init; }

    public bool UseDecorations { get; init; }
    public IReadOnlyList<DecorationSettings> Decorations { get; init; } = [];
    public Template? CloudTemplate { get; init; }
    public float CloudYOffset { get; init; } = -2;

    /// <summary>The door of a dungeon room.</summary>
    public Template? FinishPointTemplate { get; init; }
    public Template? GroupTemplate { get; init; }

    public float DemolishingDurationSec { get; init; } = 1;
    public float DemolishingObstacleDurationSec { get; init; } = 2.2f;
    public float MovingDurationSec { get; init; } = 0.7f;
    public float TeleportDurationSec { get; init; } = 0.5f;
    public float CatsMaterialHighlight { get; init; } = 1;

    public IReadOnlyList<Template>? GetTileSet(TreasureHuntingTileSet type) => TileSets.FirstOrDefault(set => set.Type == type)?.Tiles;

    public Template? GetRandomDecoration(DecorationType type) => Decorations.FirstOrDefault(entry => entry.Type == type)?.GetRandom();
}
