/*
 * Runs the host program with options that keep it from starting, and checks that it explains
 * itself on standard error and exits with code 1. Each test sets up one obstacle and passes the
 * matching options to Fail, which adds a loopback address, collects the message and checks the
 * exit code.
 */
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
        // The listener lives until the end of the test, so its port is still taken when the
        // program asks for it.
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var port = ((IPEndPoint)other.LocalEndpoint).Port;
        Assert.StartsWith("The server can't listen", await Fail("--data", _folder, "--http-port", $"{port}"), StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_data_folder_that_is_a_file_is_told_in_a_sentence()
    {
        var file = Path.Combine(_folder, "file");
        await File.WriteAllTextAsync(file, "", TestContext.Current.CancellationToken);
        Assert.Contains($"{file} is a file, not a folder.", await Fail("--data", file), StringComparison.Ordinal);
    }

    /// <summary>Starts the program with options that it can't run with, and returns its message.</summary>
    private static async Task<string> Fail(params string[] options)
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "MoxaHost.exe" : "MoxaHost");
        using var server =
            Process.Start(new ProcessStartInfo(program, [.. options, "--address", "127.0.0.1:0"]) { RedirectStandardError = true })!;
        // Reading comes before waiting, since a program that fills the pipe would block and never
        // exit. ExitCode can be read only after the exit.
        var message = await server.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
        await server.WaitForExitAsync(TestContext.Current.CancellationToken);
        Assert.Equal(1, server.ExitCode);
        return message;
    }
}
