namespace Game.UI.Bubbles;

/// <summary>An empty popup for the game of hide and seek.</summary>
[Popup(nameof(HOGCatPopup))]
public sealed class HOGCatPopup : Popup;
