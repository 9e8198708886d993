using Game.Managers;
using Moxa.Engine;
using Shared.GameArea.Area;
using Shared.Platform.Messages;

namespace Game.Gameboard;

/// <summary>A component that depends on which land is unlocked. It is rebuilt whenever an expansion is unlocked.</summary>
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
