namespace ClientTests;

/// <summary>Work beside a test, such as a server's. It may end in an error when the test is over, which is ignored.</summary>
internal static class Background
{
    public static async void Run(Func<Task> work) => await Task.Run(work).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
}
