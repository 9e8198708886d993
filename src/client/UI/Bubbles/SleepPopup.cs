namespace Game.UI.Bubbles;

/// <summary>Appears over a sleeping cat.</summary>
[Popup(nameof(SleepPopup))]
public sealed class SleepPopup : GamePopup;
