namespace Util;

/// <summary>Keeps a file that can't be read under another name.</summary>
public static class DamagedFile
{
    /// <returns>An unused name in the same folder.</returns>
    public static string NameFor(string path)
    {
        var name = path + ".broken";
        for (var number = 2; File.Exists(name); number++) name = $"{path}.broken{number}";
        return name;
    }
}
