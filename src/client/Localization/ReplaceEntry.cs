namespace Game.Localization;

/// <summary>A placeholder in a text, with the plain text before it.</summary>
/// <param name="StartPosition">Where the plain text begins.</param>
/// <param name="StartReplacePosition">Where the placeholder's brace opens; -1 while none is open.</param>
/// <param name="Word">The placeholder's name.</param>
public readonly record struct ReplaceEntry(int StartPosition, int StartReplacePosition, string? Word)
{
    public static ReplaceEntry Empty { get; } = new(0, -1, null);
    public bool IsStarted => StartReplacePosition >= 0;
}
