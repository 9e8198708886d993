using Game.Managers;
using Moxa.Engine;
using Shared.GameArea.Area;
using Shared.Platform.Messages;

namespace Game.Gameboard;

/// <summary>Something that depends on which land is lit. It is rebuilt whenever the darkness lifts from more of it.</summary>
public abstract class LitLand : Component
{
    protected static GridCells Cells => GameManager.GameArea.Area.GridCells;

    protected abstract void Lay();

    protected override void OnCreated()
    {
        Listen<Expansion.Unlock>();
        Listen<Expansion.DebugUnlock>();
        Lay();
    }

    private void Listen<T>()
    {
        var stop = GameManager.GameArea.Dispatcher.Listen<T>(_ => Lay());
        Listen(() => { }, stop);
    }
}
