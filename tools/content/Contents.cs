using Moxa.Content.Packing;
using Moxa.Content.Source;
using Moxa.Content.Texts;
using Shared.Models;

namespace Moxa.Content;

/// <summary>Everything that stands below content/, read and ready to be checked or packed.</summary>
public sealed record Contents(string Folder, Design Design, IReadOnlyList<Language> Languages)
{
    /// <summary>The design data as the game has it after loading.</summary>
    public ModelDatabase Load() => ModelDatabase.FromBytes(DesignPack.Write(Design));

    public static Contents Read(string folder) =>
        new(folder, new Design(Path.Combine(folder, "design")), Language.ReadAll(Path.Combine(folder, "texts")));
}
