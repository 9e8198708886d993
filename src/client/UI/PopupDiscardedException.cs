namespace Game.UI;

/// <summary>Ends the code that awaits a popup whose request was replaced, mostly by a later click. This isn't an error.</summary>
public sealed class PopupDiscardedException(string name, string reason)
    : OperationCanceledException($"PopupPromise ({name}) is discarded. Reason: {reason}");
