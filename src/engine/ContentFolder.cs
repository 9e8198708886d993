namespace Moxa.Engine;

/// <summary>Where the game's content lies: the nearest folder called "content" at or above the program's own.</summary>
public static class ContentFolder
{
    private static readonly Lazy<string> _path = new(Find);

    public static string Path => _path.Value;

    /// <summary>
    /// The file with this name in the folder, such as "ui/theme.xml", or null when there is none. Null also for a name that leads out of
    /// the folder, because names may come from texts and design data.
    /// </summary>
    public static string? Find(string name) => Find(Path, name);

    /// <exception cref="NoContentException">The folder, or one of these files in it, is missing.</exception>
    public static void Require(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            if (Find(name) is null) throw new NoContentException($"There is no file '{name}' in {Path}.");
    }

    internal static string? Find(string folder, string name)
    {
        var file = System.IO.Path.GetFullPath(name, folder);
        return file.StartsWith(folder + System.IO.Path.DirectorySeparatorChar, StringComparison.Ordinal) && File.Exists(file) ? file : null;
    }

    private static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = System.IO.Path.GetDirectoryName(folder))
        {
            var content = System.IO.Path.Combine(folder, "content");
            if (Directory.Exists(content)) return content;
        }
        throw new NoContentException($"There is no folder 'content' at or above {AppContext.BaseDirectory}.");
    }
}

public sealed class NoContentException(string what) : IOException($"{what} Is the game complete?");
