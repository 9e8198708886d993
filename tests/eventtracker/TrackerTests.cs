/*
 * Checks the static EventTracker from its setup to a flush, and the JSON text of attribute values.
 * The class is itself the buffer that the tests install, so stashed events land in a list they can
 * read. The tracker's state is shared by the whole process, so the constructor clears it before
 * each test.
 */
using Orvanta.EventTracker;
using Orvanta.EventTracker.Attributes;
using Orvanta.EventTracker.Impl.JsonFile;
using Orvanta.EventTracker.Tracker;

namespace EventTrackerTests;

public sealed class TrackerTests : IEventBuffer
{
    private static readonly DateTime _time = new(2020, 3, 4, 5, 6, 7, 890, DateTimeKind.Utc);
    private readonly List<IEvent> _stashed = [];

    public TrackerTests() => EventTracker.Clear();

    void IEventBuffer.Stash(IEvent evt) => _stashed.Add(evt);
    Task IEventBuffer.Flush(IEventRemote target) => target.Submit(_stashed);

    [Fact]
    public async Task An_early_event_waits_and_keeps_its_time()
    {
        // Track throws but keeps the event. It is stashed once the tracker is set up, with its old
        // time and the attributes of a context installed later. The second Init must not stash it
        // again.
        await Assert.ThrowsAsync<EventException.SetupPending>(() => EventTracker.Track("early", _time, null));
        await EventTracker.Initializer.Reset();
        await EventTracker.Initializer.InstallContext(() => new EventAttributes { { "fps", 60 } }).InstallBuffer(this).Init();
        await EventTracker.Initializer.Init();

        var early = Assert.Single(_stashed);
        Assert.Equal((_time - DateTime.UnixEpoch, """{"fps":60}"""), (early.Timestamp, JsonText.Write(early.Attributes)));
        await Assert.ThrowsAsync<EventException.RemoteNotConfigured>(EventTracker.Flush);
    }

    [Fact]
    public async Task Blocks_are_flattened_in_order_and_defaults_left_out()
    {
        // Keys get their block's name in front even if they already begin with it, hence
        // "game_game_energy". The event's own fps of 1 replaces the 60 but keeps the place of the
        // unnamed block, which comes first.
        await EventTracker.Initializer
            .InstallContext("game", () => new EventAttributes { { "game_energy", 3 } })
            .InstallContext("device", new EventAttributes { { "id", "d" } })
            .InstallContext(() => new EventAttributes { { "fps", 60 } })
            .InstallBuffer(this).Init();
        // What is left out depends on the declared type: a plain 0 is dropped, but an int? of 0 is
        // kept because its default is null. An empty text stays, and a null key drops its entry.
        await EventTracker.Track("x", new EventAttributes
        {
            { "zero", 0 }, { "no", false }, { "none", (string?)null }, { null, 1 },
            { "empty", "" }, { "kept", (int?)0 }, { "when", _time }, { "duration", TimeSpan.FromSeconds(65.7) }, { "fps", 1 },
        });

        Assert.Equal(
            """{"fps":1,"device_id":"d","game_game_energy":3,"empty":"","kept":0,"when":"2020-03-04T05:06:07","duration":65}""",
            JsonText.Write(_stashed.Single().Attributes));
    }

    /// <summary>
    /// A raw string can't begin or end with a quote of its own on one line, so the first case has
    /// spaces around it that Trim takes off.
    /// </summary>
    [Theory]
    [InlineData("a\"b\\\n\t+<é\u0001", """ "a\"b\\\n\t+<\u00e9\u0001" """)]
    [InlineData(5000000000, "5000000000"), InlineData(1e20, "1E+20"), InlineData(1e-5, "1E-05"), InlineData(0.1f, "0.1")]
    [InlineData('c', "\"c\""), InlineData(DayOfWeek.Monday, "\"Monday\""), InlineData(double.NaN, "\"NaN\"")]
    public void Values_are_written_as_the_service_knows_them(object value, string text) => Assert.Equal(text.Trim(), JsonText.Write(value));
}
