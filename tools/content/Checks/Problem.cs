using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>A mistake in the content: where it stands, and what to do about it.</summary>
public sealed record Problem(Origin Where, string What)
{
    public override string ToString() => $"{Where}: {What}";
}
