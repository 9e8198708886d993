namespace ClientTests;

/// <summary>
/// Work beside a test, such as a server's. It ends in an error when the test takes away what it works with, and nobody minds.
/// </summary>
internal static class Background
{
    public static async void Run(Func<Task> work) => await Task.Run(work).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
}
