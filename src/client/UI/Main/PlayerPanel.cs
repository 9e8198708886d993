using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>The HUD's hook for the debug menu. Like that menu it does nothing in the game that players get.</summary>
public sealed class PlayerPanel : UiComponent
{
    public static void HandleDebugClick() { }
}
