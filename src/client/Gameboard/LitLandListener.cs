using Game.Managers;
using Moxa.Engine;
using Shared.GameArea.Area;
using Shared.Platform.Messages;

namespace Game.Gameboard;

/// <summary>Something that depends on which land is lit. It is rebuilt whenever more land is lit.</summary>
public abstract class LitLandListener : Component
{
    protected static GridCells Cells => GameManager.GameArea.Area.GridCells;

    protected abstract void Rebuild();

    protected override void OnCreated()
    {
        Listen<Expansion.Unlock>();
        Listen<Expansion.DebugUnlock>();
        Rebuild();
    }

    private void Listen<T>()
    {
        var stop = GameManager.GameArea.Dispatcher.Listen<T>(_ => Rebuild());
        Listen(() => { }, stop);
    }
}
