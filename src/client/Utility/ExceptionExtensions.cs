using Game.UI.Dialogs;
using Moxa.Engine;

namespace Game.Utility;

public static class ExceptionExtensions
{
    /// <summary>Tells the player of an error in a message box.</summary>
    /// <returns>The same exception, for the caller to throw on.</returns>
    public static Exception ShowError(this Exception exception, World world, MessageBox.Content content)
    {
        MessageBox.Instantiate(world, content);
        return exception;
    }
}
