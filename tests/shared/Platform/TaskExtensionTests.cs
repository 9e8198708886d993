/*
 * Checks the helpers that continue, replace or repeat tasks, above all on which thread and at what
 * moment the follow-up runs. Tasks that have already ended show what happens at once; a MainThread
 * and a fake clock stand in where a thread or a delay matters.
 */
using Microsoft.Extensions.Time.Testing;
using Shared.Platform.Execution;

namespace SharedTests.Platform;

public class TaskExtensionTests
{
    private static readonly Task _failed = Task.FromException(new TimeoutException());
    private static readonly Task _cancelled = Task.FromCanceled(new CancellationToken(true));

    [Fact]
    public async Task A_task_that_has_ended_goes_on_at_once()
    {
        var log = new List<string>();
        // The returned tasks are dropped and the log is read without waiting, so the test passes
        // only if each continuation ran inside the call.
        _ = _failed.ContinueSync(task => log.Add($"{task.Status}"));
        _ = Task.FromResult(3).ContinueSync(task => log.Add($"{task.Result}"));
        _ = _failed.ContinueCatch(e => log.Add(e.GetBaseException().GetType().Name));
        Assert.Equal(["Faulted", "3", "TimeoutException"], log);
        Assert.Equal(4, await Task.FromResult(3).ContinueSync(task => task.Result + 1));
        // With no failure to catch, the handler is skipped and the returned task ends as
        // cancelled.
        await Assert.ThrowsAsync<TaskCanceledException>(() => Task.CompletedTask.ContinueCatch(_ => log.Add("never")));
        Assert.Equal(3, log.Count);
    }

    [Fact]
    public async Task A_result_replaces_any_outcome_but_a_failure()
    {
        // Cancellation turns into success here, while the failed task below keeps its own
        // TimeoutException, even against a new exception.
        await _cancelled.SetResult();
        Assert.Equal(5, await _cancelled.SetResult(5));
        Assert.Equal(6, await Task.CompletedTask.SetResult(() => 6));
        await Assert.ThrowsAsync<TimeoutException>(() => _failed.SetResult(5));
        await Assert.ThrowsAsync<TimeoutException>(() => _failed.ThrowException(new FormatException()));
        await Assert.ThrowsAsync<FormatException>(() => Task.CompletedTask.ThrowException(new FormatException()));
    }

    [Fact]
    public void Work_that_began_on_the_main_thread_goes_on_there()
    {
        using var main = new MainThread();
        var source = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        // 0 means that the continuation hasn't run yet; managed thread ids are greater than 0.
        var thread = 0;
        _ = source.Task.ContinueSync(_ => thread = Environment.CurrentManagedThreadId);
        // Completed on a pool thread, so a continuation that simply ran on would report the wrong
        // thread.
        ThreadPool.QueueUserWorkItem(_ => source.SetResult());
        main.Until(() => thread != 0);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
    }

    [Fact]
    public void A_periodic_job_rests_between_two_runs()
    {
        using var main = new MainThread();
        var time = new FakeTimeProvider();
        using var stop = new CancellationTokenSource();
        var jobs = new List<TaskCompletionSource>();
        // The pause is counted from the end of a run. The first job starts at 30 s and ends at 90
        // s, so at 119 s there is still one job, and the second starts at 120 s.
        var loop = TaskExtension.Schedule(() => { jobs.Add(new()); return jobs[^1].Task; }, TimeSpan.FromSeconds(30), time, stop.Token);
        time.Advance(TimeSpan.FromSeconds(29));
        Assert.Empty(jobs);
        time.Advance(TimeSpan.FromSeconds(1));
        Assert.Single(jobs);
        time.Advance(TimeSpan.FromSeconds(60));         // The job itself takes a minute.
        jobs[0].SetResult();
        time.Advance(TimeSpan.FromSeconds(29));
        Assert.Single(jobs);
        time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(2, jobs.Count);
        // Cancelled while the second job runs: the loop still ends, and as completed, not as
        // cancelled.
        stop.Cancel();
        jobs[1].SetResult();
        main.Until(() => loop.IsCompleted);
        Assert.True(loop.IsCompletedSuccessfully);
    }
}
