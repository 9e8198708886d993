namespace Moxa.Content.Source;

/// <summary>Where a piece of JSON was written and, when a series made it, the row it came from.</summary>
public sealed record Origin(Place Written, Place? Row)
{
    public override string ToString() => Row is { } row && row.File != Written.File ? $"{Written} ({row})" : Written.ToString();
}
