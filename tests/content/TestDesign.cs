/*
 * Gives a test a throwaway content folder in a temporary directory: Write puts files in, ReadAll
 * loads everything, Problems runs one check on the design alone, and Dispose deletes the lot.
 */
using Moxa.Content;
using Moxa.Content.Checks;
using Moxa.Content.Source;

namespace ContentTests;

/// <summary>A small folder of design data, written for one test.</summary>
public sealed class TestDesign : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("moxa").FullName;
    private readonly string _folder;

    /// <summary>
    /// One level below the temporary directory, so that a file written to ../../src still lands
    /// inside it and goes with Dispose.
    /// </summary>
    public TestDesign() => _folder = Path.Combine(_home, "content");

    public TestDesign Write(string file, string text)
    {
        var path = Path.Combine(_folder, "design", file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return this;
    }

    public Design Read() => new(Path.Combine(_folder, "design"));

    public Contents ReadAll()
    {
        // Files written to ../texts don't create this folder.
        Directory.CreateDirectory(Path.Combine(_folder, "design"));
        return Contents.Read(_folder);
    }

    public string[] Problems<T>() where T : ICheck, new() =>
        [.. new T().Find(new Contents(_folder, Read(), [])).Select(problem => problem.ToString())];

    public void Dispose() => Directory.Delete(_home, recursive: true);
}
