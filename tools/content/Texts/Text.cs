using Moxa.Content.Source;

namespace Moxa.Content.Texts;

/// <summary>The text of a key in one language.</summary>
public sealed record Text(string Key, string Words, Place Place);
