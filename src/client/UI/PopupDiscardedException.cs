namespace Game.UI;

/// <summary>
/// A request for a popup was replaced, mostly by a later click. This ends the code that awaited the popup, and isn't an error: the queue
/// has logged what matters.
/// </summary>
public sealed class PopupDiscardedException(string name, string reason)
    : OperationCanceledException($"PopupPromise ({name}) is discarded. Reason: {reason}");
