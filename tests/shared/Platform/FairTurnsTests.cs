/*
 * Checks how FairTurns shares eight places among origins, so that a crowd from one of them leaves
 * room for others. Take gives a task that completes with an action once the call gets a place, and
 * running that action gives the place back. Crowd starts calls for one origin, Settle waits until
 * the expected number have begun, and End finishes them.
 */
using System.Net;
using Shared.Platform.Network;
using Shared.Platform.Service;

namespace SharedTests.Platform;

public class FairTurnsTests
{
    private readonly FairTurns _turns = new(places: 8);

    private List<Task<Action>> Crowd(int origin, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => _turns.Take(new IPAddress(origin), CancellationToken.None))];

    /// <summary>
    /// Waits for its place first, so ending a call that can't begin would hang the test.
    /// </summary>
    private static async Task End(params IEnumerable<Task<Action>> calls)
    {
        foreach (var call in calls) (await call)();
    }

    /// <summary>
    /// Ended calls still count, because their tasks stay completed.
    /// </summary>
    private static int Working(List<Task<Action>> calls) => calls.Count(call => call.IsCompletedSuccessfully);

    /// <summary>Waits until this many calls have begun to work, because they begin on other threads. Fails if more of them begin.</summary>
    private static async Task Settle(List<Task<Action>> calls, int working)
    {
        while (Working(calls) < working) await Task.Delay(1, TestContext.Current.CancellationToken);
        // Gives surplus calls time to begin; without it the check could pass before they show.
        await Task.Delay(20, TestContext.Current.CancellationToken);
        Assert.Equal(working, Working(calls));
    }

    [Fact]
    public async Task A_crowd_leaves_room_for_others_and_takes_turns_with_them()
    {
        // The crowd gets 4 of the 8 places, the others 2 of the remaining 4, and the single calls
        // the last 2, so the fifth origin has to wait.
        var crowd = Crowd(1, 10);
        await Settle(crowd, 4);
        var others = Crowd(2, 3);
        await Settle(others, 2);
        var (third, fourth, fifth) = (Crowd(3, 1), Crowd(4, 1), Crowd(5, 1));
        await Settle([.. third, .. fourth, .. fifth], 2);

        // The freed place goes to the fifth origin although calls of the crowd have waited longer.
        await End(crowd[0]);
        await Settle(fifth, 1);
        await End([.. others.Take(2), .. third, .. fourth, .. fifth]);
        await Settle(others, 3);
        // Five have begun, but one has ended, so the crowd is back at its four places.
        await Settle(crowd, 5);
    }

    [Fact]
    public async Task Calls_of_closed_connections_leave_the_queue_and_count_once()
    {
        using var closed = new CancellationTokenSource();
        var crowd = Crowd(1, 4);
        // These hundred wait ahead of the patient calls, and cancelling has to take them out of
        // the queue.
        var given = Enumerable.Range(0, 100).Select(_ => _turns.Take(new IPAddress(1), closed.Token)).ToList();
        var patient = Crowd(1, 5);
        await Settle(crowd, 4);
        await closed.CancelAsync();
        foreach (var call in given) await Assert.ThrowsAnyAsync<OperationCanceledException>(() => call);

        await End(crowd);
        await Settle(patient, 4);
        await End(patient.Take(4));
        await Settle(patient, 5);
        await End(patient[4]);
        // Nine new calls get four places again, which shows that cancelled and ended calls have
        // left the count right.
        await Settle(Crowd(1, 9), 4);
    }

    /// <summary>
    /// An IPv4 address mapped into IPv6 counts as the IPv4 one. Of an IPv6 address the first four
    /// groups count and the rest becomes zero.
    /// </summary>
    [Theory]
    [InlineData("192.0.2.7", "192.0.2.7"), InlineData("::ffff:192.0.2.7", "192.0.2.7")]
    [InlineData("2001:db8:1:2:3:4:5:6", "2001:db8:1:2::"), InlineData("::1", "::")]
    public void All_addresses_of_a_subscriber_are_one_origin(string address, string origin) =>
        Assert.Equal(IPAddress.Parse(origin), Origin.Of(IPAddress.Parse(address)));
}
