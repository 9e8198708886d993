namespace Moxa.Content.Source;

/// <summary>Thrown when a file can't be read at all. Mistakes in a readable file are reported as <see cref="Checks.Problem"/>s.</summary>
public sealed class ContentException(Place place, string message) : Exception($"{place}: {message}");
