using System.Numerics;
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Shared.Platform.Logger;

namespace Game.Assets;

/// <summary>How the town and the boards look and move.</summary>
public sealed record GameSettings : ISettings
{
    private Vector3? _debugCatScaleForGameScene, _debugCatScaleForThScene;

    public Vector3 CatScaleForGameScene { get => _debugCatScaleForGameScene ?? field; init; } = Vector3.One;
    public Vector3 CatScaleForThScene { get => _debugCatScaleForThScene ?? field; init; } = Vector3.One;

    /// <summary>The scale of a cat that has gone into a portal.</summary>
    public Vector3 CatScaleForTeleport { get; init; } = new(0, 10, 0);

    /// <summary>The fireworks over a building that was finished.</summary>
    public Template? FireWorks { get; init; }

    /// <summary>The effect that greets a cat when it comes to town.</summary>
    public Template? CatAppearEffect { get; init; }

    public BuildingFxSettings BuildingFxSettings { get; init; } = new();

    /// <summary>An item that the player has to find in the town during a mini-game.</summary>
    public Template? HogItemObject { get; init; }

    /// <summary>The templates that are looked up by the type of their component.</summary>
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

    /// <summary>For developers: changes the size of all cats in the town, also of those that arrive later.</summary>
    public void DebugCatScaleForGameScene(float value)
    {
        _debugCatScaleForGameScene = new(value);
        foreach (var cat in GameManager.Instance.GameAreaObject.Cats) cat.Transform.LocalScale = CatScaleForGameScene;
    }

    /// <summary>For developers: changes the size of all cats on the board, also of those that arrive later.</summary>
    public void DebugCatScaleForThScene(float value)
    {
        _debugCatScaleForThScene = new(value);
        if (GameManager.Instance.TreasureHuntingGame.Group is not { IsAlive: true } group) return;
        foreach (var cat in group.CatInfos) cat.Transform.LocalScale = CatScaleForThScene;
    }
}
