/*
 * Follows usage events from Stash, which writes each as a line of JSON, to the request that Flush
 * posts to a listener on the loopback address. The helper Flush plays the receiver: it starts the
 * buffer's flush, takes the request, answers with the wanted status and returns what came. Each
 * test has its own folder and port, and Dispose gives them back.
 */
using System.Net;
using System.Net.Sockets;
using Orvanta.EventTracker;
using Orvanta.EventTracker.Attributes;
using Orvanta.EventTracker.Impl.ConfluentRest;
using Orvanta.EventTracker.Impl.JsonFile;

namespace EventTrackerTests;

/// <summary>Stores usage events in their file, and sends them to a receiver on this machine.</summary>
public sealed class DeliveryTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-events-").FullName;
    private readonly HttpListener _receiver = new();
    private readonly ConfluentRestRemote _remote;
    private readonly JsonFileBuffer _buffer;
    private int _skipped;

    public DeliveryTests()
    {
        string host;
        // Port 0 lets the system choose a free port. The probe must be closed before the listener
        // can take that port, so the address is kept as text.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            host = $"{probe.LocalEndpoint}";
        }
        _receiver.Prefixes.Add($"http://{host}/topics/");
        _receiver.Start();
        _remote = new(new ConfluentRestRemoteOptions("cats", "Basic abc=", null, host, secure: false));
        _buffer = new(new(LogFile, count => _skipped += count));
    }

    private string LogFile => Path.Combine(_folder, "events.log");

    public void Dispose()
    {
        _receiver.Close();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task Events_leave_the_file_only_when_they_are_taken()
    {
        foreach (var name in (string[])["a", "b", "c"]) Stash(name);
        var written = File.ReadAllText(LogFile);
        Assert.StartsWith("""{"name":"a","timestamp":5000000000,"attributes":{"price":4.99,"far":1E+20}}""" + "\n",
            written, StringComparison.Ordinal);

        // After a 500 the file must be the same to the letter, so that the next flush can send all
        // three events again.
        await Flush(500);
        Assert.Equal(written, File.ReadAllText(LogFile));

        var (request, body) = await Flush(200);
        Assert.Empty(File.ReadAllText(LogFile));
        Assert.StartsWith("""{"records":[{"value":{"event_name":"a","timestamp":5000000000,"price":4.99,"far":1E+20}},""",
            body, StringComparison.Ordinal);
        Assert.Equal(
            ["POST", "/topics/cats", "Basic abc=", "application/vnd.kafka.v2+json", "application/vnd.kafka.json.v2+json; charset=utf-8"],
            (string?[])[request.HttpMethod, request.RawUrl, request.Headers["Authorization"], request.Headers["Accept"], request.ContentType]);
    }

    [Fact]
    public async Task An_event_that_comes_meanwhile_stays_and_a_second_flush_joins_the_first()
    {
        Stash("first");
        // The callback runs when the request has been read but not answered. "second" is therefore
        // in the file but not in the request, and must outlive the removal of what was sent.
        await Flush(200, meanwhile: flush =>
        {
            Stash("second");
            Assert.Same(flush, _buffer.Flush(_remote));
        });
        Assert.Contains("second", Assert.Single(File.ReadAllLines(LogFile)), StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_torn_line_costs_only_itself()
    {
        Stash("before");
        File.AppendAllText(LogFile, """{"name":"to""");
        // The torn line has no line end, so "after" survives only if the buffer begins a new line
        // for it. The two skipped lines are the torn one and "[1]", which is JSON but no event.
        Stash("after");
        File.AppendAllText(LogFile, "[1]");

        var (_, body) = await Flush(200);
        Assert.Matches("before.*after", body);
        Assert.Equal((2, ""), (_skipped, File.ReadAllText(LogFile)));
    }

    [Fact]
    public async Task A_text_that_was_cut_in_the_middle_of_a_letter_arrives()
    {
        // The cut leaves half of the cat's surrogate pair. It can't be encoded alone, so it goes
        // out as the replacement character.
        _buffer.Stash(new Event("Café 🐈"[..^1], TimeSpan.Zero, new EventAttributes()));
        Assert.Contains("""{"event_name":"Caf\u00e9 \ufffd",""", (await Flush(200)).Body, StringComparison.Ordinal);
    }

    [Fact]
    public void A_full_file_loses_its_older_half_and_positions_stay_true()
    {
        // Each line takes four bytes with its line end, so ten lines reach the limit of 40.
        var file = new LineFile(LogFile, maxSize: 40);
        for (var i = 100; i < 110; i++) file.Append($"{i}");
        var read = file.Read();
        file.Append("110");
        Assert.Equal(["106", "107", "108", "109", "110"], File.ReadAllLines(LogFile));
        // The End comes from the earlier read and must still mean the place behind 109, although
        // older lines have gone from the front.
        file.RemoveUpTo(read[^1].End);
        Assert.Equal(["110"], File.ReadAllLines(LogFile));
    }

    /// <summary>
    /// The time is written as 5000000000: the fraction of 0.9 is cut off, not rounded up.
    /// </summary>
    private void Stash(string name) =>
        _buffer.Stash(new Event(name, TimeSpan.FromSeconds(5_000_000_000.9), new EventAttributes { { "price", 4.99m }, { "far", 1e20 } }));

    private async Task<(HttpListenerRequest Request, string Body)> Flush(int answer, Action<Task>? meanwhile = null)
    {
        // The flush isn't awaited before the answer is sent, because it ends only then and both
        // sides would wait for each other.
        var flush = _buffer.Flush(_remote);
        var call = await _receiver.GetContextAsync();
        var body = await new StreamReader(call.Request.InputStream).ReadToEndAsync();
        meanwhile?.Invoke(flush);
        call.Response.StatusCode = answer;
        call.Response.Close();
        await flush;
        return (call.Request, body);
    }
}
