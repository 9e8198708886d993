namespace Game.UI;

/// <summary>
/// A request for a popup has lost its turn, mostly to a later click. It ends whoever waited for the popup, and is no fault of theirs:
/// where it is worth a word, the queue has logged one.
/// </summary>
public sealed class PopupDiscardedException(string name, string reason)
    : OperationCanceledException($"PopupPromise ({name}) is discarded. Reason: {reason}");
