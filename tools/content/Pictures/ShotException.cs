namespace Moxa.Content.Pictures;

/// <summary>The picture that was asked for can't be taken.</summary>
internal sealed class ShotException(string message) : Exception(message);
