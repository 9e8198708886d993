namespace Moxa.Content;

/// <summary>The folder content/ and what stands where in it.</summary>
public sealed record ContentFolder(string Path)
{
    public string Design => System.IO.Path.Combine(Path, "design");

    /// <summary>The nearest content folder at or above the program's own.</summary>
    public static ContentFolder Find()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            if (Directory.Exists(System.IO.Path.Combine(folder.FullName, "content", "design"))) return new(System.IO.Path.Combine(folder.FullName, "content"));
        }
        throw new DirectoryNotFoundException($"There is no folder content/design above {AppContext.BaseDirectory}.");
    }
}
