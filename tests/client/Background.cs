namespace ClientTests;

/// <summary>Runs work beside a test, such as a server's, and ignores its errors: the work may fail when the test is over.</summary>
internal static class Background
{
    public static async void Run(Func<Task> work) => await Task.Run(work).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
}
