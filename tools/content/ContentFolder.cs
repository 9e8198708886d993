namespace Moxa.Content;

/// <summary>Finds content/: the nearest one at or above the program's own folder, as the game does.</summary>
public static class ContentFolder
{
    public static string Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (Directory.Exists(Path.Combine(content, "design"))) return content;
        }
        throw new DirectoryNotFoundException($"There is no folder content/design above {AppContext.BaseDirectory}.");
    }
}
