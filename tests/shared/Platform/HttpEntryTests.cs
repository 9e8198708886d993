/*
 * Runs an HttpEntry on a local port and checks the status and body that a client receives. The
 * class plays both partners of the entry: Authenticate turns the User cookie into the user of the
 * call, and ProcessCall answers according to the path. A failure in either comes back as JSON with
 * its type and message. xUnit creates an instance for each row, so each has its own listener,
 * which Dispose stops.
 */
using System.Net;
using Shared.App.Features.Game.Model.Rpc.Admin;
using Shared.Platform.Http;
using Shared.Platform.Service;

namespace SharedTests.Platform;

public sealed class HttpEntryTests : IHttpSessionRouter, IServiceAuthenticator<string?, string?>, IDisposable
{
    private readonly CancellationTokenSource _stop = new();
    /// <summary>
    /// With its own cookie handling on, the handler would ignore the Cookie header that the test
    /// sets by hand.
    /// </summary>
    private readonly HttpClient _client = new(new HttpClientHandler { UseCookies = false });

    public HttpEntryTests()
    {
        // Tries one port after another, because a port may be taken, by a parallel test run for
        // example. This relies on Listen returning a task that has already failed in that case.
        for (var port = 18080; _client.BaseAddress is null; port++)
        {
            var address = $"http://127.0.0.1:{port}/";
            if (!new HttpEntry(this, this, address).Listen(_stop.Token).IsFaulted) _client.BaseAddress = new Uri(address);
        }
    }

    public void Dispose()
    {
        _stop.Cancel();
        _stop.Dispose();
        _client.Dispose();
    }

    /// <summary>
    /// Without the cookie the user is null, which "/who" answers as "nobody".
    /// </summary>
    Task<string?> IServiceAuthenticator<string?, string?>.Authenticate(string? credentials) =>
        credentials == "forged" ? Task.FromException<string?>(new UnauthorizedAccessException("no")) : Task.FromResult(credentials);

    void IHttpSessionRouter.ProcessCall(IHttpCall call, IHttpResponse response)
    {
        switch (call.Method)
        {
            case "/who": response.Reply(new AdminPlayerItem { Name = call.User ?? "nobody" }); break;
            case "/echo": response.Reply(call.FetchBody<AdminPlayerItem>()); break;
            case "/quiet": _ = response.ReplyTask(Task.CompletedTask); break;
            // The answer names the inner exception, "lost", and not the outer one.
            default: throw new InvalidOperationException("outer", new InvalidOperationException("lost"));
        }
    }

    /// <summary>
    /// The numbers of an item travel as JSON strings, and a zero is written too.
    /// </summary>
    [Theory]
    [InlineData("who", "User=Molly", 200, """{"Name":"Molly","Amount":"0"}""")]
    [InlineData("who", "", 200, """{"Name":"nobody","Amount":"0"}""")]
    [InlineData("who", "User=forged", 401, """{"Type":"System.UnauthorizedAccessException","Message":"no"}""")]
    [InlineData("echo", "", 200, """{"Name":"Fish","Amount":"3"}""")]
    [InlineData("quiet", "", 200, "")]
    [InlineData("nowhere", "", 500, """{"Type":"System.InvalidOperationException","Message":"lost"}""")]
    public async Task Answers(string method, string cookie, int status, string body)
    {
        using var request =
            new HttpRequestMessage(HttpMethod.Post, method) { Content = new StringContent("""{"Name":"Fish","Amount":"3"}""") };
        if (cookie.Length > 0) request.Headers.Add("Cookie", cookie);
        using var response = await _client.SendAsync(request, TestContext.Current.CancellationToken);
        Assert.Equal(((HttpStatusCode)status, body),
            (response.StatusCode, await response.Content.ReadAsStringAsync(TestContext.Current.CancellationToken)));
    }
}
