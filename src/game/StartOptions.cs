using System.CommandLine;
using System.CommandLine.Parsing;
using System.Globalization;
using System.Net;
using Moxa.Desktop;
using Moxa.Engine;
using Util;

namespace Moxa;

public readonly record struct WindowSize(int Width, int Height);

/// <summary>The options on the command line.</summary>
/// <param name="Size">The size of the window. Null for one that suits the monitor.</param>
/// <param name="Server">The game server to play on. Null for the usual one of the environment that APPLICATION_ENV names.</param>
/// <param name="Data">The folder for the player's own files. Null for the system's usual place.</param>
public sealed record StartOptions(WindowSize? Size, int? Frames, string? Picture, EndPoint? Server, string? Data)
{
    /// <summary>Runs the game with the options in <paramref name="args"/>, or prints the help or what is wrong with them.</summary>
    public static int Invoke(string[] args, Action<StartOptions> run)
    {
        var size = new Option<WindowSize?>("--size") { Description = "Size of the window, such as 1600x900", CustomParser = ParseSize };
        var frames = new Option<int?>("--frames") { Description = "Stop after so many frames", CustomParser = ParseFrames };
        var picture = new Option<string?>("--picture") { Description = "Save the last frame as this PNG file" };

        var server = new Option<EndPoint?>("--server") { Description = "Play on this game server, such as cats.example:7750", CustomParser = ParseServer };
        var data = new Option<string?>("--data") { Description = "Folder for the game that is played; the usual one stays as it is" };

        var game = new RootCommand("Moxa, a small town of cats") { size, frames, picture, server, data };
        game.SetAction(given =>
        {
            try
            {
                run(new(given.GetValue(size), given.GetValue(frames), given.GetValue(picture), given.GetValue(server), given.GetValue(data)));
                return 0;
            }
            catch (Exception e) when (e is FolderTakenException or FolderUnusableException or FileUnreadableException
                or NoContentException or NoWindowException or NoServerException or UnsavedPictureException)
            {
                ErrorOutput.Show(e.Message);
                return 1;
            }
        });
        return game.Parse(args).Invoke();
    }

    private static WindowSize? ParseSize(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        var parts = text.Split('x');
        if (parts.Length == 2 && Count(parts[0]) is { } width && Count(parts[1]) is { } height) return new(width, height);
        result.AddError($"--size takes width x height in pixels, such as 1600x900, not '{text}'.");
        return null;
    }

    private static int? ParseFrames(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        var frames = Count(text);
        if (frames is null) result.AddError($"--frames takes a number from 1 on, not '{text}'.");
        return frames;
    }

    private static EndPoint? ParseServer(ArgumentResult result)
    {
        var text = result.Tokens[0].Value;
        if (IPEndPoint.TryParse(text, out var address) && address.Port > 0) return address;
        if (text.Split(':') is [{ Length: > 0 } host, var number] && Count(number) is { } port and <= IPEndPoint.MaxPort)
            return new DnsEndPoint(host, port);
        result.AddError($"--server takes a name and a port, such as cats.example:7750, not '{text}'.");
        return null;
    }

    private static int? Count(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0 ? number : null;
}
