namespace Game.UI.Bubbles;

/// <summary>Over a cat that sleeps.</summary>
[Popup(nameof(SleepPopup))]
public sealed class SleepPopup : GamePopup;
