using Game.Gameboard;
using Moxa.Engine;
using Shared.App;
using Shared.Game;
using Shared.GameArea;
using Shared.Platform.Messages;
using Shared.Player;

namespace Game.Managers;

/// <summary>The root of a running game.</summary>
public sealed class GameManager : Component
{
    private DateTime _initializationTime;

    public static GameManager? Instance { get; private set; }

    public IGameStateProcessor? StateProcessor { get; private set; }
    public PlayerContext? Context => StateProcessor?.Context;
    public static GameAreaState? GameArea => Instance?.Context?.Player.GameArea;
    public GameAreaObject? GameAreaObject { get; private set; }

    public async Task<IGameStateProcessor> InitGame(IAppEntry entry, ITypedMessageDispatcher messageDispatcher)
    {
        StateProcessor = await entry.GetLocalGame();
        return StateProcessor;
    }

    public void SetGameAreaObject(GameAreaObject gameAreaObject) => GameAreaObject = gameAreaObject;

    protected override void OnCreated()
    {
        Instance = this;
        _initializationTime = World.Clock.GetUtcNow().UtcDateTime;
    }

    protected override void OnFrame(float seconds) => StateProcessor?.Tick(World.Clock.GetUtcNow().UtcDateTime - _initializationTime);

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
