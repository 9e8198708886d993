/*
 * Accepts HTTP requests one at a time, authenticates the caller by cookie, and passes a call and a
 * response object to the router. Listen awaits Process before it takes another request, so
 * authentication and the synchronous part of ProcessCall hold up later requests, while a router
 * that keeps the response can still answer afterwards. An error in Process is answered as JSON and
 * leaves the loop running, whereas an error while accepting ends Listen.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using Game.Protobuf;
using Shared.Platform.Service;

namespace Shared.Platform.Http;

/// <summary>Takes HTTP calls with JSON bodies, one after another, and hands them to a router.</summary>
/// <param name="authenticator">Checks the cookie "User". A caller that it refuses never reaches the router.</param>
/// <param name="address">By default, only this machine can connect.</param>
public sealed class HttpEntry(
    IHttpSessionRouter router, IServiceAuthenticator<string?, string?> authenticator, string address = "http://localhost:8080/")
{
    /// <summary>Serves until the token is cancelled; fails when it can't listen.</summary>
    public async Task Listen(CancellationToken token)
    {
        using var listener = new HttpListener { Prefixes = { address } };
        listener.Start();
        // Abort makes the pending GetContextAsync fail, and the filter below turns that failure
        // into a normal return. A request that is being processed at that moment is not
        // interrupted by the token.
        using var stop = token.Register(listener.Abort);
        while (true)
        {
            HttpListenerContext context;
            try { context = await listener.GetContextAsync().ConfigureAwait(false); }
            catch when (token.IsCancellationRequested) { return; }
            catch (Exception e)
            {
                HttpLogger.LogException(e);
                throw;
            }
            await Process(context).ConfigureAwait(false);
        }
    }

    private async Task Process(HttpListenerContext context)
    {
        var response = new Response(context.Response);
        try
        {
            string? user;
            // The inner try separates a refusal, answered with Unauthorized, from a later failure,
            // answered with InternalServerError. Without the cookie the authenticator gets null
            // and decides itself.
            try { user = await authenticator.Authenticate(context.Request.Cookies["User"]?.Value).ConfigureAwait(false); }
            catch (Exception e)
            {
                response.ReplyError(e, HttpStatusCode.Unauthorized);
                return;
            }
            router.ProcessCall(new Call(context.Request, user), response);
        }
        catch (Exception e)
        {
            HttpLogger.LogException(e);
            try { response.ReplyError(e); }
            catch (Exception lost) { HttpLogger.LogException(lost); }         // The caller has disconnected, or was answered before.
        }
    }

    private sealed class Call(HttpListenerRequest request, string? user) : IHttpCall
    {
        public string Method => request.Url!.AbsolutePath;
        public string? User => user;

        public T FetchBody<T>()
        {
            // Disposing the reader also closes the request stream, so a body can be fetched only
            // once.
            using var reader = new StreamReader(request.InputStream);
            return ProtoSerializer.Instance.DeserializerFromJson<T>(reader.ReadToEnd());
        }
    }

    private sealed class Response(HttpListenerResponse response) : IHttpResponse
    {
        public void Reply<T>(T result) => Write(result is null ? "null" : ProtoSerializer.Instance.SerializeAsJson(result));
        public void Reply() => response.Close();
        public void ReplyError(Exception exception) => ReplyError(exception, HttpStatusCode.InternalServerError);

        public void ReplyError(Exception exception, HttpStatusCode status)
        {
            // Unwraps nested errors: an AggregateException around a single TaskCanceledException,
            // as ReplyTask can pass it, is reported as TaskCanceledException.
            var cause = exception.GetBaseException();
            response.StatusCode = (int)status;
            Write(JsonSerializer.Serialize(new { Type = cause.GetType().FullName, cause.Message }));
        }

        private void Write(string json)
        {
            response.ContentType = "application/json";
            // Closing sends the body and ends the response, so a call can be answered once. The
            // thread doesn't wait for the client to receive it.
            response.Close(Encoding.UTF8.GetBytes(json), willBlock: false);
        }
    }
}
