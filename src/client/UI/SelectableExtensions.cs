using Moxa.Engine.Ui;

namespace Game.UI;

public static class SelectableExtensions
{
    /// <summary>Disables a control until the work has ended or failed.</summary>
    public static async Task DisableWhile(this Selectable control, Func<Task> work)
    {
        control.Interactable = false;
        try { await work(); }
        finally { control.Interactable = true; }
    }
}
