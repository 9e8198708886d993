namespace Shared.Utilities;

/// <summary>A value that must not be null is null.</summary>
public sealed class UnexpectedNullException : Exception;
