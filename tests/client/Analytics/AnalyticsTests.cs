/*
 * Checks the usage events that a running town writes to its log, the error reports beside it, and
 * the sending to a receiver. The tests act on the town and then read the file back with Events,
 * which lets the town run a moment first. Restarts and reloads happen within one test, so the file
 * also holds the events of the earlier runs. Each test has its own town, which Dispose removes.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Game.Analytics;
using Game.App;
using Game.UI;
using Shared.GameArea;
using Shared.GameArea.Commands;
using Shared.Platform.Logger;

namespace ClientTests;

public sealed class AnalyticsTests : IDisposable
{
    private readonly TestTown _town = new();

    public void Dispose()
    {
        // The variable belongs to the whole process, so it is removed here, or later towns would
        // send their events to a receiver that is gone.
        Environment.SetEnvironmentVariable("MOXA_EVENTS_HOST", null);
        _town.Dispose();
    }

    [Fact]
    public void A_session_ends_when_the_next_run_starts_and_outlives_a_reload()
    {
        _town.BeginAnew(Bootstrap.App!.Reload);
        _town.Restart(TimeSpan.FromSeconds(65));

        var sessions = _town.Events()
            .Where(e => e.Name.StartsWith("session_", StringComparison.Ordinal) || e.Name == "application_start").ToList();
        // Three starts: the first run, the reload and the restart. The reload repeats
        // session_start for the same session, while the restart first ends the old session and
        // then begins another.
        Assert.Equal(
            ["application_start", "session_start", "application_start", "session_start", "application_start", "session_end", "session_start"],
            sessions.Select(e => e.Name));
        var first = sessions[1]["session_id"];
        Assert.Equal([first, first], [sessions[3]["session_id"], sessions[5]["session_id"]]);
        Assert.NotEqual(first, sessions[6]["session_id"]);
        // The restart comes 65 seconds later; the upper bound leaves 30 more for the time that the
        // town itself runs.
        Assert.InRange(int.Parse(sessions[5]["duration"], null), 65, 95);
    }

    [Fact]
    public void Commands_become_events_and_reach_the_adapters()
    {
        _town.CallLucky();

        var events = _town.Events();
        Assert.Equal(["building_start", "building_complete", "cat_summon"],
            events.Select(e => e.Name).Where(name => name is "building_start" or "building_complete" or "cat_summon"));
        var summon = events.Single(e => e.Name == "cat_summon");
        Assert.Equal(("CatLucky", "1", "production"), (summon["cat_id"], summon["game_cats_count"], summon["session_app_env"]));
        Assert.Contains(events, e => e.Name == "expense" && e["expense_type"] == "Coins");
        Assert.Contains(File.ReadLines(Path.Combine(_town.Folder, "analytics", "app-events.log")),
            line => JsonSerializer.Deserialize<JsonElement>(line).GetProperty("event").GetString() == "earn_virtual_currency");
    }

    [Fact]
    public void Offers_are_named_when_they_start()
    {
        _town.Do(new AdminAddItems(_town.Area.CurrentExperience.Select(100_000)));
        while (!_town.Area.OffersManager.IsActivated) _town.Do(new GameAreaState.LevelUp());

        var offers = _town.Area.OffersManager.Offers.Select(offer => offer.Name).ToList();
        Assert.NotEmpty(offers);
        Assert.Equal(offers, _town.Events().Where(e => e.Name == "offer_start").Select(e => e["offer_name"]));
    }

    [Fact]
    public void Errors_leave_events_and_the_last_twenty_reports()
    {
        _town.ExpectsErrors = true;
        // The event names the inner exception, not the outer one, so the count below looks for
        // FormatException.
        for (var i = 0; i < 25; i++) Log.Error(new InvalidOperationException("outer", new FormatException($"yarn {i}")));

        Assert.Equal(25, _town.Events().Count(e => e.Name == "error" && e["error_type"] == nameof(FormatException)));
        var reports = Directory.GetFiles(Path.Combine(_town.Folder, "analytics"), "report-*").Order().ToList();
        Assert.Equal(20, reports.Count);
        // Sorted by name, the newest report comes last, so the five oldest of the 25 are the ones
        // that went.
        Assert.Contains("yarn 24", File.ReadAllText(reports[^1]), StringComparison.Ordinal);
    }

    [Fact]
    public void A_file_that_takes_nothing_causes_no_error_and_a_damaged_state_begins_anew()
    {
        _town.ExpectsErrors = true;
        _town.BeforeStart = (_, preferences) => preferences.Set(AnalyticsTracker.StorageKey, "{broken");
        _town.Restart();
        Assert.Equal("session_start", _town.Events().Last(e => e.Name.StartsWith("session_", StringComparison.Ordinal)).Name);
        // The damaged state is reported once. The same single error is expected at the end, so the
        // lost event must add none.
        Assert.Single(_town.Errors);

        var file = AppConfig.EventLogFile(_town.World.Application);
        File.Delete(file);
        // A directory in place of the log makes each attempt to open it for writing fail.
        Directory.CreateDirectory(file);
        _town.Game.Mark("lost");
        _town.Run(1);
        // .NET reports the exception of an abandoned task only when the task is finalized.
        // Collecting now brings such an error out before the last check.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        _town.Run(1);
        Assert.Single(_town.Errors);
    }

    [Fact]
    public void Nothing_is_sent_before_the_consent_and_a_receiver_that_hangs_stops_nobody()
    {
        // Port 0 lets the system pick a free port. The test never accepts a connection, so a
        // sender gets no answer.
        using var receiver = new TcpListener(IPAddress.Loopback, 0);
        receiver.Start();
        Environment.SetEnvironmentVariable("MOXA_EVENTS_HOST", $"{receiver.LocalEndpoint}");
        _town.HasConsent = false;
        _town.World.Preferences.Delete(LoadingScreen.GdprSaveKey);
        _town.Restart();
        _town.Run(65);
        // On a listening socket, readable means that a connection is waiting, so false shows that
        // nobody has tried to connect.
        Assert.False(receiver.Server.Poll(TimeSpan.FromSeconds(0.5), SelectMode.SelectRead));

        _town.Click("ButtonAccept");
        _town.Run(30);
        _town.Until(receiver.Pending);
        _town.Game.Mark("meanwhile");
        // The connection is still unanswered here, yet a new event must reach the file.
        Assert.Contains(_town.Events(), e => e.Name == "tutorial_step_complete" && e["tutorial_step"] == "meanwhile_1");
    }
}
