/*
 * Describes a failure by an error value, a message and, optionally, an exception or a deeper error
 * that led to it. The generic class adds no storage, only a typed view of the base's error value.
 */
namespace Util;

/// <summary>Why something failed, as a value.</summary>
public class ErrorInfo(object? error, string? message, ErrorInfo? innerError = null, Exception? exception = null)
{
    public object? Error { get; set; } = error;
    public string Message { get; set; } = message ?? "";
    public Exception? Exception { get; set; } = exception;
    public ErrorInfo? InnerError { get; set; } = innerError;

    public override string ToString()
    {
        // An exception takes precedence: InnerError is then left out of the text.
        if (Exception is { } e)
        {
            return $"Error={Error}, Message={Message}, Exception Type={e.GetType().FullName}, Exception Message={e.Message}, Stack Trace: {e.StackTrace}";
        }
        return $"Error={Error}, Message={Message}.{(InnerError is null ? "" : $"  Inner Error: {Environment.NewLine}{InnerError}")}";
    }
}

/// <inheritdoc/>
public class ErrorInfo<TError>(TError error, string? message, ErrorInfo? innerError = null, Exception? exception = null)
    : ErrorInfo(error, message, innerError, exception)
{
    /// <summary>
    /// Shares the base's storage, so the cast throws if another type was stored through the base
    /// property.
    /// </summary>
    public new TError Error { get => (TError)base.Error!; set => base.Error = value; }
}
