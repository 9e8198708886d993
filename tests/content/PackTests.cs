/*
 * Packs records and texts into the files that the game reads and checks their contents. Records
 * have to give the same bytes for the same input and another version after a change, and texts
 * have to line up with the list of keys.
 */
using System.Text;
using Game.Protobuf;
using Moxa.Content;
using Moxa.Content.Packing;
using Moxa.Content.Texts;
using Moxa.Engine;
using Shared.Models;

namespace ContentTests;

public class PackTests
{
    [Fact]
    public void The_same_records_give_the_same_package_and_others_another_version()
    {
        using var design = new TestDesign().Write("game/RateData.json", """[{ "Name": "Opinions", "TimeInMin": [5] }]""");
        // The design is read twice, so the equal bytes can't come from a shared object.
        var first = DesignPack.Build(design.Read());
        Assert.Equal(ProtoSerializer.Instance.Serialize(first), DesignPack.Write(design.Read()));

        design.Write("game/RateData.json", """[{ "Name": "Opinions", "TimeInMin": [6] }]""");
        Assert.NotEqual(first.Version, DesignPack.Build(design.Read()).Version);
        Assert.Equal("Shared.GameArea.RateUs.RateData", first.Data[0].Type);
    }

    [Fact]
    public void The_games_own_content_can_be_packed()
    {
        var design = Contents.Read(ContentFolder.Path).Design;
        var package = ProtoSerializer.Instance.Deserialize<ModelPackage>(DesignPack.Write(design));
        // The names are compared in order, so a lost, added or moved record fails.
        Assert.Equal(design.Records.Select(record => record.Name), package.Data.Select(entry => entry.Name));
        Assert.Matches(@"^1\.\d+\.\d+\.\d+$", package.Version);
    }

    [Fact]
    public void Each_language_has_a_text_for_every_key_in_the_same_order()
    {
        var folder = Directory.CreateTempSubdirectory("moxa").FullName;
        // The file gets a backslash and an n, which the pack has to turn into a real line break;
        // the line with # must not become a key.
        File.WriteAllText(Path.Combine(folder, "en.tsv"), "key\ttext\n# Cats\na\tOne\\nTwo\nb\tTwo\n");
        File.WriteAllText(Path.Combine(folder, "fr.tsv"), "key\ttext\nb\tDeux\n");
        var files = TextPack.Write(Language.ReadAll(folder)).ToDictionary(file => file.Name, file => file.Bytes);
        Directory.Delete(folder, true);

        // A text follows its length, and a count takes four bytes: 2 languages, en and fr, then 2
        // keys, a and b.
        Assert.Equal("\u0002en\u0002\0\0\0\u0002en\u0002fr\u0002\0\0\0\u0001a\u0001b", Encoding.UTF8.GetString(files["Config"]));
        Assert.Equal("\u0007One\nTwo\u0003Two", Encoding.UTF8.GetString(files["en"]));
        // French has no text for a, so an empty one with length 0 takes its place. Without it
        // "Deux" would move to the wrong key.
        Assert.Equal("\0\u0004Deux", Encoding.UTF8.GetString(files["fr"]));
    }
}
