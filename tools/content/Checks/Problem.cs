using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>A mistake in the content: where it stands, and what to do about it.</summary>
public sealed record Problem(Origin Where, string What)
{
    public override string ToString() => $"{Where}: {What}";
}

public static class RecordProblem
{
    /// <summary>Says what is wrong with a record, and names it.</summary>
    public static Problem Wrong(this Record record, string what) => new(record.Origin, $"{record}: {what}");
}
