namespace Shared.Platform.Http;

/// <summary>Answers the calls that tools make over HTTP.</summary>
public interface IHttpSessionRouter
{
    void ProcessCall(IHttpCall call, IHttpResponse response);
}

public interface IHttpCall
{
    /// <summary>The path of the request.</summary>
    string Method { get; }

    string? User { get; }

    /// <summary>Reads the body as a model object in its JSON form.</summary>
    T FetchBody<T>();
}

public interface IHttpResponse
{
    void Reply<T>(T result);
    void Reply();
    void ReplyError(Exception exception);
}

public static class HttpResponseExtension
{
    /// <summary>Waits for the task, and replies with its result or its error.</summary>
    public static async Task ReplyTask(this IHttpResponse response, Task task)
    {
        try { await task.ConfigureAwait(false); }
        catch
        {
            response.ReplyError(task.Exception ?? new AggregateException(new TaskCanceledException(task)));
            return;
        }
        response.Reply();
    }

    /// <inheritdoc cref="ReplyTask(IHttpResponse, Task)"/>
    public static async Task ReplyTask<T>(this IHttpResponse response, Task<T> task)
    {
        T result;
        try { result = await task.ConfigureAwait(false); }
        catch
        {
            response.ReplyError(task.Exception ?? new AggregateException(new TaskCanceledException(task)));
            return;
        }
        response.Reply(result);
    }
}
