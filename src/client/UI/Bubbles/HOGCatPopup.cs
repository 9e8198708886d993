namespace Game.UI.Bubbles;

/// <summary>An empty popup for the search mini-games. No screen opens it.</summary>
[Popup(nameof(HOGCatPopup))]
public sealed class HOGCatPopup : Popup;
