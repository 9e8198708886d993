namespace Game.Localization;

/// <summary>Whether a text appears word by word or letter by letter.</summary>
public enum TeletypeType { Word, Letter }
