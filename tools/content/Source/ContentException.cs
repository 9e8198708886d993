namespace Moxa.Content.Source;

/// <summary>A file that can't be read as content at all. Mistakes in what it says are <see cref="Checks.Problem"/>s.</summary>
public sealed class ContentException(Place place, string message) : Exception($"{place}: {message}");
