namespace Moxa.Content.Source;

/// <summary>The file and line of a value or text, for messages about mistakes.</summary>
public readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}
