using Shared.Platform.Logger;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting.Boosters;

/// <summary>The boosters of the board that haven't fired yet.</summary>
public sealed class ThBoosters(TreasureHuntingGame thGame)
{
    private static readonly Dictionary<ThBoosterType, Func<ThBooster>> _factories = new()
    {
        [ThBoosterType.Booster2T1] = () => new Booster2T1(),
        [ThBoosterType.Booster3T1] = () => new Booster3T1(),
        [ThBoosterType.Booster3T2] = () => new Booster3T2(),
        [ThBoosterType.Booster3T3] = () => new Booster3T3(),
        [ThBoosterType.Booster4T1] = () => new Booster4T1(),
        [ThBoosterType.Booster4T2] = () => new Booster4T2(),
    };

    private readonly List<ThBooster> _boosters = [];

    /// <returns>Null for a type that has no template in these settings, or no class.</returns>
    public static ThBooster? CreateBooster(BoosterInfo info, IEnumerable<BoosterSettings> settings)
    {
        if (settings.FirstOrDefault(entry => entry.Type == info.Type)?.Template is not { } template) return null;
        if (!_factories.TryGetValue(info.Type, out var create))
        {
            Log.Error($"Cannot find booster of type ({info.Type})");
            return null;
        }
        var booster = create();
        booster.Initialize(info.Indices, template);
        return booster;
    }

    public void Reset(ThDataProvider dataProvider)
    {
        _boosters.Clear();
        foreach (var info in dataProvider.Map.BoosterInfos)
            if (CreateBooster(info, dataProvider.Settings.Boosters) is { } booster) _boosters.Add(booster);
    }

    public void Stop() => _boosters.Clear();

    /// <returns>Whether the tile held a part.</returns>
    public bool TryAddPart(Tile tile) => GetBooster(tile)?.TryAddPart(tile) ?? false;

    /// <summary>The booster with a hidden part on a tile.</summary>
    public ThBooster? GetBooster(Tile tile) => _boosters.Find(booster => booster.HasPartIn(tile));

    /// <summary>The tiles of all hidden parts.</summary>
    public IEnumerable<Tile> GetBoostersTiles() =>
        _boosters.SelectMany(booster => booster.PartsIndices).Select(thGame.TileMap.GetTile).OfType<Tile>();

    public void HandleFrameUpdate(float dt)
    {
        for (var i = 0; i < _boosters.Count; i++) if (_boosters[i].HandleFrameUpdate(dt)) _boosters.RemoveAt(i--);
    }
}
