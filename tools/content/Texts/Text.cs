using Moxa.Content.Source;

namespace Moxa.Content.Texts;

/// <summary>What one language says under one key.</summary>
public sealed record Text(string Key, string Words, Place Place);
