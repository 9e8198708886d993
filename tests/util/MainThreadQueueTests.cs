/*
 * Checks that RunPosted runs only actions posted before it began, in order and past failures: 3 is
 * posted while 1 runs, so it waits for the second call.
 */
using Util;

namespace UtilTests;

public sealed class MainThreadQueueTests
{
    [Fact]
    public void A_frame_runs_only_what_was_posted_before_it_in_order()
    {
        var queue = new MainThreadQueue();
        var seen = new List<int>();
        queue.Post(() => { seen.Add(1); queue.Post(() => seen.Add(3)); });
        queue.Post(() => throw new InvalidOperationException("one failure doesn't stop the frame"));
        queue.Post(() => seen.Add(2));

        queue.RunPosted();
        Assert.Equal([1, 2], seen);
        queue.RunPosted();
        Assert.Equal([1, 2, 3], seen);
    }
}
