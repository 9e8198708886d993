using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>The HUD's entry to the debug menu for developers. Does nothing in the game that players get.</summary>
public sealed class PlayerPanel : UiComponent
{
    public static void HandleDebugClick() { }
}
