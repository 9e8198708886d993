using Game.Protobuf;
using Util;

namespace Shared.GameArea.Cats.Minigame;

/// <summary>A mini-game for which a cat asks. It ends when the player has won it, or when its time is over.</summary>
[ProtoContract(222)]
public sealed partial class Minigame
{
    public Minigame()
    {
    }

    public Minigame(GameAreaState gameArea, Cat cat, MinigameData model)
    {
        _gameArea = gameArea;
        Data = model;
        CurrentCat = cat;
        _timer = new(gameArea);
        _timer.Activate(model.Lifetime);
        Initialize();
    }

    public event Action? Completed;

    [ProtoReference] private GameAreaState _gameArea;
    [ProtoMember(1)] public MinigameData Data { get; private set; }
    [ProtoMember(2)] public UnitRef<Cat> CurrentCat { get; private set; }
    [ProtoMember(3)] private GameAreaTimer _timer;

    public TimeSpan RemainingTime => _timer.RemainingTime;

    private void Complete()
    {
        _gameArea.Minigames.FinishGame(this);
        _timer.Destroy();
        Completed.TryInvoke();
    }

    [ProtoDeserialized]
    private void Initialize() => _timer.Completed += Complete;
}
