using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

/// <summary>The mini-games for which cats currently ask.</summary>
[ProtoContract(244)]
public sealed class MinigamePool
{
    public MinigamePool()
    {
    }

    public MinigamePool(GameAreaState gameArea) => _gameArea = gameArea;

    [ProtoReference] private GameAreaState _gameArea;
    [ProtoMember(1)] private List<Minigame> _minigames = [];

    /// <summary>Returns the mini-games for which the cat could ask now.</summary>
    public IEnumerable<CatMinigameData> GetAvailable(Cat cat) => cat.Data.Minigames.Where(entry =>
        entry.Minigame.IsActual(cat.PlayerRelation) && _gameArea.CheckRequirements(entry.Minigame.Requirements));

    public bool IsReadyToStart() => _minigames.Count < _gameArea.Config.FeaturesConfig.MinigameMaxValue;
    public IReadOnlyList<Minigame> GetActive() => _minigames;

    public Minigame? FindByCat(Cat cat)
    {
        // Called in every frame, so this must not allocate.
        foreach (var minigame in _minigames)
            if (minigame.CurrentCat == cat) return minigame;
        return null;
    }

    internal Minigame StartGame(Cat cat, MinigameData model)
    {
        var minigame = new Minigame(_gameArea, cat, model);
        _minigames.Add(minigame);
        return minigame;
    }

    internal void FinishGame(Minigame minigame) => _minigames.Remove(minigame);
}
