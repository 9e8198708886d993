namespace Moxa.Content.Source;

/// <summary>Where a JSON value was written and, if an "each" repeats it, the row that filled this copy.</summary>
public sealed record Origin(Place Written, Place? Row)
{
    public override string ToString() => Row is { } row && row.File != Written.File ? $"{Written} ({row})" : Written.ToString();
}
