namespace Util;

/// <summary>Finds new names for damaged files, so that they can be kept.</summary>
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
