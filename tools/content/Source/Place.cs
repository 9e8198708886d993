namespace Moxa.Content.Source;

/// <summary>Where something was written down, so that a mistake can be found again.</summary>
public readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}
