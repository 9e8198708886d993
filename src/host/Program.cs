/*
 * Runs a game server as a console process and turns its outcome into an exit code. Main declares
 * the command-line options and hands Serve a function that builds the ServerOptions, not the
 * finished options. Serve calls it inside its try block, so a failure there, such as FindPackage
 * finding nothing, is reported like a failure of the server itself. Serve then starts the server,
 * prints its end point and waits. A normal end or a requested stop gives 0, and a failure gives 1
 * with a message on standard error.
 */
using System.CommandLine;
using System.Net;
using System.Net.Sockets;
using Moxa.Server;
using Shared.Platform.Logger;
using Shared.Platform.Service;

namespace Moxa.Host;

/// <summary>Runs a server by itself, for players on this machine or, when told so, on others.</summary>
public static class Program
{
    /// <summary>
    /// The largest size of a town, in bytes. Towns have 16 KB after a month and 18 KB after 27 years,
    /// and 115 KB with a flower pot on every free cell.
    /// </summary>
    private const int MaxTownSize = 512 * 1024;

    public static Task<int> Main(string[] args)
    {
        var data = new Option<string>("--data") { Description = "Folder for the players' games", Required = true };
        var package = new Option<string?>("--package") { Description = "The design data; else the nearest content/design.package" };
        var address = new Option<IPEndPoint>("--address")
        {
            Description = "Where to listen, such as 0.0.0.0:7750 for every network",
            DefaultValueFactory = _ => new(IPAddress.Loopback, 7750),
            CustomParser = given =>
            {
                // Only numeric addresses parse, so a host name such as localhost gets the error
                // below. An address without a port parses as port 0.
                if (IPEndPoint.TryParse(given.Tokens[0].Value, out var parsed)) return parsed;
                given.AddError($"--address takes an address and a port, such as 127.0.0.1:7750, not '{given.Tokens[0].Value}'.");
                return null;
            },
        };
        var host = new Option<string>("--host") { Description = "The name that players reach this machine by", DefaultValueFactory = _ => "127.0.0.1" };
        var httpPort =
            new Option<int?>("--http-port") { Description = "Where players fetch the design data; else the port after --address" };
        var debug = new Option<bool>("--allow-debug-commands") { Description = "Let players run the commands that developers use" };

        var server = new RootCommand("A game server for Moxa") { data, package, address, host, httpPort, debug };
        server.SetAction((given, token) => Serve(() => new ServerOptions(given.GetValue(data)!, given.GetValue(package) ?? FindPackage())
        {
            Address = given.GetValue(address)!,
            HostName = given.GetValue(host)!,
            HttpPort = given.GetValue(httpPort) ?? (given.GetValue(address)!.Port is var port and > 0 ? port + 1 : 0),
            AllowDebugCommands = given.GetValue(debug),
            MaxTownSize = MaxTownSize,
        }, token));
        return server.Parse(args).InvokeAsync();
    }

    private static async Task<int> Serve(Func<ServerOptions> options, CancellationToken token)
    {
        Log.InstallPrinter(new ConsolePrinter());
        try
        {
            using var server = await GameServer.Start(options(), TimeProvider.System);
            Console.WriteLine($"Serving on {server.EndPoint}");
            // Ends when the server's lifecycle completes, or throws when the token is cancelled.
            // Either way the server is disposed before a catch block runs.
            await server.Lifecycle.WaitAsync(token);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested) { }     // The server was asked to stop.
        catch (Exception e) when (e.GetBaseException() is ServiceException.FailedCreation or SocketException
            or ArgumentOutOfRangeException { ParamName: "port" })
        {
            // The filter tests the innermost exception, so a socket error that arrives wrapped in
            // others also gets this advice.
            await Console.Error.WriteLineAsync(
                "The server can't listen at --address or --http-port. Use an address of this machine, and free ports from 1024 to 65535.");
            return 1;
        }
        catch (Exception e)
        {
            await Console.Error.WriteLineAsync($"The server has failed: {e.Message}");
            return 1;
        }
        return 0;
    }

    private static string FindPackage()
    {
        // Climbs from the program's own folder, not the working directory, to the root, whose
        // Parent is null. The first match wins, so a package in a nearer folder hides one further
        // up.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var file = Path.Combine(folder.FullName, "content", "design.package");
            if (File.Exists(file)) return file;
        }
        throw new FileNotFoundException(
            "There is no content/design.package at or above this program. Build tools/content, or name one with --package.");
    }
}
