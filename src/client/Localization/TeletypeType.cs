namespace Game.Localization;

/// <summary>How a text writes itself.</summary>
public enum TeletypeType { Word, Letter }
