using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace ServerTests;

public sealed class ProgramTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-program-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_port_that_is_taken_is_told_in_a_sentence()
    {
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var port = ((IPEndPoint)other.LocalEndpoint).Port;
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "MoxaHost.exe" : "MoxaHost");
        using var server = Process.Start(
            new ProcessStartInfo(program, ["--data", _folder, "--address", "127.0.0.1:0", "--http-port", $"{port}"]) { RedirectStandardError = true })!;

        var said = await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);

        Assert.Equal(1, server.ExitCode);
        Assert.StartsWith("The server can't listen", said, StringComparison.Ordinal);
    }
}
