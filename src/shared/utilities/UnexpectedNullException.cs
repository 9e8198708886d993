namespace Shared.Utilities;

/// <summary>Something that must be there is missing.</summary>
public sealed class UnexpectedNullException : Exception;
