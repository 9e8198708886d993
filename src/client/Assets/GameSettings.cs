using System.Numerics;
using Game.Gameboard.Minigames;
using Game.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Shared.Platform.Logger;

namespace Game.Assets;

/// <summary>How the game in the world looks and moves.</summary>
public sealed record GameSettings : ISettings
{
    public Vector3 CatScaleForGameScene { get; init; } = Vector3.One;
    public Vector3 CatScaleForThScene { get; init; } = Vector3.One;

    /// <summary>What becomes of a cat that a portal swallows, before it comes out at the other end.</summary>
    public Vector3 CatScaleForTeleport { get; init; } = new(0, 10, 0);

    /// <summary>Flies over a building that has something to celebrate.</summary>
    public Template? FireWorks { get; init; }

    /// <summary>Greets a cat that has just come to town.</summary>
    public Template? CatAppearEffect { get; init; }

    public BuildingFxSettings BuildingFxSettings { get; init; } = new();

    /// <summary>A thing that a cat has lost.</summary>
    public Template? HogItemObject { get; init; }

    /// <summary>The templates that are asked for by their component.</summary>
    public IReadOnlyDictionary<Type, Template?> Templates =>
        field ??= new Dictionary<Type, Template?> { [typeof(HogItemObject)] = HogItemObject };

    public T? GetTemplate<T>() where T : Component
    {
        if (Templates.GetValueOrDefault(typeof(T)) is { } template) return template.Object.Get<T>();
        Log.Error(new ArgumentException($"No template is registered for the type {typeof(T).Name}."));
        return null;
    }

    public TreasureHuntingGameSettings ThSettings { get; init; } = new();
    public TreasureHuntingGameSettings DungeonSettings { get; init; } = new();
}
