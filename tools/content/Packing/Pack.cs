
namespace Moxa.Content.Packing;

/// <summary>Writes what the running game reads: the design data and the texts, beside the files that they are made from.</summary>
public static class Pack
{
    public const string DesignFile = "design.package";
    public const string TextFolder = "Localization";

    public static IReadOnlyList<string> Write(Contents contents, string folder)
    {
        Directory.CreateDirectory(Path.Combine(folder, TextFolder));
        return
        [
            Write(Path.Combine(folder, DesignFile), DesignPack.Write(contents.Design)),
            .. TextPack.Write(contents.Languages).Select(file => Write(Path.Combine(folder, TextFolder, file.Name), file.Bytes)),
        ];
    }

    /// <summary>A game that is starting meanwhile finds the old file or the new one, never half of it.</summary>
    private static string Write(string path, byte[] bytes)
    {
        var draft = $"{path}.{Environment.ProcessId}";
        File.WriteAllBytes(draft, bytes);
        File.Move(draft, path, overwrite: true);
        return path;
    }
}
