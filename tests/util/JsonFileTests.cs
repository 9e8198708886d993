/*
 * Checks that JsonFile reads a damaged file as a new object and keeps each damaged text in a
 * separate file, within a temporary folder deleted after the test.
 */
using Util;

namespace UtilTests;

[Collection("Log")]
public sealed class JsonFileTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-json-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_damaged_file_reads_as_empty_and_no_later_damage_overwrites_it()
    {
        var file = Path.Combine(_folder, "accounts.json");
        foreach (var damage in (string[])["[1, 2", "[3,"])
        {
            File.WriteAllText(file, damage);
            Assert.Empty(JsonFile.ReadOrNew<List<int>>(file));
        }
        // Sorted by name, the copies must appear in the order of the damage.
        Assert.Equal(["[1, 2", "[3,"], Directory.GetFiles(_folder, "*.broken*").Order().Select(File.ReadAllText));

        File.WriteAllText(file, "[4]");
        Assert.Equal([4], JsonFile.ReadOrNew<List<int>>(file));
    }
}
