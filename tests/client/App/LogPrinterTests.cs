/*
 * Checks the colour that AppLogPrinter picks for a module and the way it prints an error. The
 * printer hands finished lines to a callback, here a list, and goes through a MainThreadQueue when
 * it is called on another thread.
 */
using Game.App;
using Util;

namespace ClientTests;

public class LogPrinterTests
{
    [Theory]
    [InlineData("Shared.Platform.Network.Connection", "#FFFFFF")]
    [InlineData("Shared.App.Features.Game.GameSynchronizer", "#00FF00")]    // "Shared.App" comes first.
    [InlineData("Game.Gameboard.BuildingObject", "#00000000")]              // Silent.
    [InlineData("Moxa.Engine.World", "#808080")]
    public void A_module_has_the_colour_of_the_first_prefix_that_fits(string module, string color) =>
        Assert.Equal(color, AppLogPrinter.GetColor(module).ToString());

    [Fact]
    public void An_error_is_printed_line_by_line_where_the_game_is_drawn()
    {
        // Kept for the finally block, so that the queue does not stay behind as the context of
        // this thread.
        var before = SynchronizationContext.Current;
        var queue = MainThreadQueue.Install();
        try
        {
            var lines = new List<string>();
            var printer = new AppLogPrinter(queue, lines.Add);
            // The error was never thrown and has no stack trace, so its two lines come from the
            // message alone.
            var error = new AggregateException(new InvalidDataException("one\ntwo"));
            printer.Error(error);
            Assert.Equal(2, lines.Count);
            Assert.All(lines, line => Assert.Matches("^<color=#FF0000>.*</color>$", line));
            Assert.Contains("[System.IO] System.IO.InvalidDataException: one", lines[0], StringComparison.Ordinal);

            var elsewhere = new Thread(() => printer.Error(error));
            elsewhere.Start();
            elsewhere.Join();
            // Still two lines: the other thread has only posted its work, and RunPosted prints it
            // here.
            Assert.Equal(2, lines.Count);
            queue.RunPosted();
            Assert.Equal(4, lines.Count);
        }
        finally { SynchronizationContext.SetSynchronizationContext(before); }
    }
}
