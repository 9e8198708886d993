/*
 * Hands the outcome of an operation back as a value instead of an exception. A missing ErrorInfo
 * is what marks success, so no separate flag can contradict it. The base class stores the error,
 * the next one narrows its type, and the last adds a value. Each has its own Success and Error
 * methods, which hide the inherited ones to return the narrower type.
 */
using System.Diagnostics.CodeAnalysis;

#pragma warning disable CA1000 // A result is made where its types are named: Result<Scene, Reason>.Success(scene).

namespace Util;

/// <summary>The result of an operation, for callers that expect it to fail now and then.</summary>
public class Result(ErrorInfo? error = null)
{
    /// <summary>
    /// Lets the compiler treat ErrorInfo as not null once this was found to be false.
    /// </summary>
    [MemberNotNullWhen(false, nameof(ErrorInfo))]
    public bool IsSuccessful => ErrorInfo is null;
    public ErrorInfo? ErrorInfo { get; } = error;

    public static Result Success() => new();
    public static Result Error(object error, string? message = null, ErrorInfo? innerError = null, Exception? e = null) =>
        new(new ErrorInfo(error, message, innerError, e));

    public override string ToString() => IsSuccessful ? "Success" : $"Error: {ErrorInfo}";
}

/// <inheritdoc/>
public class Result<TError>(ErrorInfo<TError>? error = null) : Result(error)
{
    /// <summary>
    /// The cast holds because the constructor accepts only this type of error.
    /// </summary>
    public new ErrorInfo<TError>? ErrorInfo => (ErrorInfo<TError>?)base.ErrorInfo;

    public static new Result<TError> Success() => new();
    public static Result<TError> Error(TError error, string? errorMessage = null,
        ErrorInfo? innerError = null, Exception? exception = null) =>
        Error(new ErrorInfo<TError>(error, errorMessage, innerError, exception));
    public static Result<TError> Error(ErrorInfo<TError> errorInfo) => new(errorInfo);
}

/// <summary>The result of an operation, with a value if it was successful.</summary>
public sealed class Result<TSuccess, TError> : Result<TError>
{
    /// <summary>
    /// Both constructors are private, so a result is made with either a value or an error.
    /// </summary>
    private Result(TSuccess value) => SuccessValueOrDefault = value;
    private Result(ErrorInfo<TError> error) : base(error) { }

    /// <summary>
    /// After an error this is the type's default, such as 0 for an int, which looks like a real
    /// value. Check IsSuccessful first.
    /// </summary>
    public TSuccess? SuccessValueOrDefault { get; }

    public static Result<TSuccess, TError> Success(TSuccess value) => new(value);
    public static new Result<TSuccess, TError> Error(TError error, string? errorMessage = null,
        ErrorInfo? innerError = null, Exception? exception = null) =>
        Error(new ErrorInfo<TError>(error, errorMessage, innerError, exception));
    public static new Result<TSuccess, TError> Error(ErrorInfo<TError> errorInfo) => new(errorInfo);

    public override string ToString() => IsSuccessful ? $"Success: {SuccessValueOrDefault}" : base.ToString();
}
