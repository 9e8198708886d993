using Moxa.Engine.Ui;

namespace Game.UI;

public static class SelectableExtensions
{
    /// <summary>Keeps a control out of use until some work has ended, however it ends.</summary>
    public static async Task DisableWhile(this Selectable control, Func<Task> work)
    {
        control.Interactable = false;
        try { await work(); }
        finally { control.Interactable = true; }
    }
}
