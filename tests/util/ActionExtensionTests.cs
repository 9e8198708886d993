/*
 * Checks that a failing listener doesn't keep the others from being called, and that Listeners
 * copes with changes during a call. The class installs itself as a log printer and collects the
 * timeouts its own listeners throw.
 */
using Shared.Platform.Logger;
using Util;

namespace UtilTests;

/// <summary>
/// The log is shared by the whole process, so classes that use it belong to one collection, which
/// xUnit runs one after another.
/// </summary>
[Collection("Log")]
public sealed class ActionExtensionTests : ILogPrinter, IDisposable
{
    private readonly List<Exception?> _errors = [];

    public ActionExtensionTests() => Log.InstallPrinter(this);
    public void Dispose() => Log.ClearPrinters();

    void ILogPrinter.Info(string module, string message) { }
    void ILogPrinter.Error(Exception? exception)
    {
        if (exception?.GetBaseException() is TimeoutException) _errors.Add(exception);     // Other tests log, too.
    }

    [Fact]
    public void A_failing_listener_is_logged_and_the_others_are_still_called()
    {
        var heard = 0;
        Action<int, int>? meal = null;
        meal += (_, _) => heard++;
        meal += (_, _) => throw new TimeoutException();
        meal += (_, _) => heard++;
        meal.TryInvoke(1, 2);
        Assert.Equal(2, heard);
        // One failure gives two entries here, a wrapper and then the exception itself; the plain
        // Action below adds only one, hence three.
        Assert.Collection(_errors, e => Assert.IsType<TimeoutException>(e!.InnerException), e => Assert.IsType<TimeoutException>(e));

        Action? nap = () => throw new TimeoutException();
        nap.TryInvoke();
        Assert.Equal(3, _errors.Count);
    }

    [Fact]
    public void Listeners_that_are_removed_during_a_call_are_skipped_and_added_ones_are_called_the_next_time()
    {
        var (all, heard) = (new Listeners(), "");
        void Guest() => heard += "guest ";
        void Sleeper() => heard += "sleeper ";
        void Host()
        {
            heard += "host ";
            // Sleeper's turn hasn't come yet, so it must not be called any more.
            all.Remove(Sleeper);
            all.Add(Guest);
        }
        all.Add(Host);
        all.Add(Sleeper);
        all.TryInvoke();
        Assert.Equal("host ", heard);
        all.Remove(Host);
        all.TryInvoke();
        Assert.Equal("host guest ", heard);
        Assert.Equal(1, all.Count);
    }
}
