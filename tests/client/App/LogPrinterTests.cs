using Game.App;
using Util;

namespace ClientTests;

public class LogPrinterTests
{
    [Fact]
    public void An_error_is_printed_line_by_line_where_the_game_is_drawn()
    {
        var before = SynchronizationContext.Current;
        var queue = MainThreadQueue.Install();
        try
        {
            var lines = new List<string>();
            var printer = new AppLogPrinter(queue, lines.Add);
            var error = new AggregateException(new InvalidDataException("one\ntwo"));
            printer.Error(error);
            Assert.Equal(2, lines.Count);
            Assert.All(lines, line => Assert.Matches("^<color=#FF0000>.*</color>$", line));
            Assert.Contains("[System.IO] System.IO.InvalidDataException: one", lines[0], StringComparison.Ordinal);

            var elsewhere = new Thread(() => printer.Error(error));
            elsewhere.Start();
            elsewhere.Join();
            Assert.Equal(2, lines.Count);
            queue.RunPosted();
            Assert.Equal(4, lines.Count);
        }
        finally { SynchronizationContext.SetSynchronizationContext(before); }
    }
}
