/*
 * Checks that ExecQueue runs one item at a time, hands each outcome to the caller who added it,
 * and goes on after failures, breaks and pauses. Work prepares a named item that a test ends by
 * hand through _work, and _started keeps the order in which items begin. A TaskCompletionSource
 * can run what follows inside SetResult, so ending one item starts the next before that call
 * returns, and several tests look at the results without awaiting.
 */
using Shared.Platform.Execution;

namespace SharedTests.Platform;

public class ExecQueueTests
{
    private readonly ExecQueue _queue = new();
    private readonly List<string> _started = [];
    private readonly Dictionary<string, TaskCompletionSource> _work = [];

    private Func<Task> Work(string name)
    {
        // Created when the item is prepared and not when it starts, so a test can reach it by name
        // at any time. Using a name again would replace the source.
        _work[name] = new TaskCompletionSource();
        return () =>
        {
            _started.Add(name);
            return _work[name].Task;
        };
    }

    [Fact]
    public void One_at_a_time_and_the_prepended_first()
    {
        // The queue is idle, so this item starts within the call and the later ones wait behind
        // it.
        var first = _queue.AppendTask(Work("first"));
        var second = _queue.AppendTask(Work("second"));
        _queue.PrependTask(Work("urgent"));
        _queue.PrependTask(Work("most urgent"));
        // The running item is not counted: the three are "second", "urgent" and "most urgent". A
        // later prepend goes ahead of an earlier one.
        Assert.Equal((3, true), (_queue.Size, _queue.IsNotEmpty));
        Assert.Equal(["first"], _started);
        foreach (var name in new[] { "first", "most urgent", "urgent" }) _work[name].SetResult();
        Assert.True(first.IsCompletedSuccessfully);
        Assert.Equal(["first", "most urgent", "urgent", "second"], _started);
        // The queue is empty although "second" is still running, because nothing waits behind it.
        Assert.Equal((true, false), (_queue.IsEmpty, second.IsCompleted));
    }

    [Fact]
    public async Task Each_outcome_reaches_its_caller_and_the_queue_goes_on()
    {
        // A cancelled item and one without a task both end normally for the caller, so the plain
        // awaits below must not throw.
        var cancelled = _queue.AppendTask(() => Task.FromCanceled(new CancellationToken(true)));
        var nothing = _queue.AppendTask(() => null);
        var thrown = _queue.AppendTask(() => throw new InvalidOperationException("at once"));
        var failed = _queue.AppendTask(() => Task.FromException(new InvalidOperationException("later")));
        var action = _queue.AppendAction(() => throw new InvalidOperationException("elsewhere"));
        await cancelled;
        await nothing;
        Assert.Equal("at once", (await Assert.ThrowsAsync<InvalidOperationException>(() => thrown)).Message);
        Assert.Equal("later", (await Assert.ThrowsAsync<InvalidOperationException>(() => failed)).Message);
        Assert.Equal("elsewhere", (await Assert.ThrowsAsync<InvalidOperationException>(() => action)).Message);
    }

    [Fact]
    public void A_break_fails_what_waits_when_the_running_item_ends()
    {
        var running = _queue.AppendTask(Work("running"));
        var waiting = _queue.AppendTask(Work("waiting"));
        // The break takes effect when the running item ends. Until then the waiting item stays
        // open, and an item added after the break fails along with it.
        _queue.Break(new TimeoutException());
        var late = _queue.AppendTask(Work("late"));
        Assert.False(waiting.IsCompleted);
        _work["running"].SetResult();
        Assert.True(running.IsCompletedSuccessfully);
        Assert.IsType<TimeoutException>(waiting.Exception!.GetBaseException());
        Assert.IsType<TimeoutException>(late.Exception!.GetBaseException());
        // The break is over once it has been carried out, so new work starts again.
        _queue.AppendTask(Work("after"));
        Assert.Equal(["running", "after"], _started);
    }

    [Fact]
    public void A_pause_holds_back_what_comes_after_it()
    {
        _queue.AppendTask(Work("before"));
        // The pause takes its place in the queue like any other item, so "before" can still
        // finish. Its task completes with Resume, which also starts what comes behind.
        var pause = _queue.Pause();
        _queue.AppendTask(Work("behind"));
        _work["before"].SetResult();
        Assert.Equal(["before"], _started);
        Assert.True(_queue.IsPaused);
        _queue.Resume();
        Assert.Equal(["before", "behind"], _started);
        Assert.Equal((false, true), (_queue.IsPaused, pause.IsCompletedSuccessfully));
    }

    [Fact]
    public async Task Many_threads_add_and_nothing_overlaps_or_is_lost()
    {
        // Eight callers add 200 items each, which makes 1600. done is increased without a lock, so
        // the exact count depends on the queue keeping items apart.
        var (running, most, done) = (0, 0, 0);
        await Parallel.ForAsync(0, 8, TestContext.Current.CancellationToken, async (_, _) =>
        {
            for (var i = 0; i < 200; i++)
            {
                await _queue.AppendTask(async () =>
                {
                    most = Math.Max(most, Interlocked.Increment(ref running));
                    // Gives up the thread between counting up and down; if another item could run
                    // meanwhile, most would rise above 1.
                    await Task.Yield();
                    Interlocked.Decrement(ref running);
                    done++;
                });
            }
        });
        Assert.Equal((1, 1600), (most, done));
    }

    [Fact]
    public void Ten_thousand_items_that_end_at_once_need_no_stack()
    {
        _queue.AppendTask(Work("first"));
        var count = 0;
        // These pile up behind "first", so a single SetResult works through them. If each finished
        // item started the next by a nested call, the stack would grow with the length of the
        // queue.
        for (var i = 0; i < 10_000; i++) _queue.AppendTask(() => { count++; return null; });
        _work["first"].SetResult();
        Assert.Equal(10_000, count);
    }
}
