using System.Text.RegularExpressions;
using Moxa.Content.Source;
using Newtonsoft.Json.Linq;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Moxa.Content;

/// <summary>Every model and picture that the design data names, and whether somebody has made it yet.</summary>
public sealed partial class ArtList(Design design, string content)
{
    public sealed record Entry(string Kind, string Name, bool IsMade)
    {
        public override string ToString() => $"{Kind,-6} {Name}{(IsMade ? "" : "   (still to be made)")}";
    }

    public IReadOnlyList<Entry> Entries { get; } =
    [
        .. design.Records.SelectMany(record => record.Leaves())
            // Skip the AssetRef of a building itself: its models are those of its levels.
            .Where(leaf => leaf.Value.Parent?.Parent is not JObject asset || (string?)asset[nameof(AssetRef.BundleId)] != "building")
            .Where(leaf => leaf.Value.Parent is JProperty { Name: nameof(AssetRef.Path) or nameof(BuildingUpgradeData.ModelName) or nameof(BuildingUpgradeData.ConstructionModelName) })
            .Select(leaf => (Kind: leaf.Owner == typeof(SpriteRef) ? "icon" : "model", Name: (string)leaf.Value!))
            .Distinct()
            .OrderBy(art => art.Kind, StringComparer.Ordinal).ThenBy(art => art.Name, StringComparer.Ordinal)
            .Select(art => new Entry(art.Kind, art.Name, art.Kind == "icon" ? Sprites(content).Contains(art.Name) : HasModel(content, art.Name))),
    ];

    /// <summary>The data names a cat's template, such as "CatLuckyPrefab". The model has the same name without "Prefab".</summary>
    private static bool HasModel(string content, string name) =>
        File.Exists(Path.Combine(content, "scenes", $"{name}.xml")) ||
        File.Exists(Path.Combine(content, "models", $"{name}.glb"))
        || File.Exists(Path.Combine(content, "models", $"{name.Replace("Prefab", "", StringComparison.Ordinal)}.glb"));

    private static HashSet<string> Sprites(string content) =>
        Path.Combine(content, "ui") is var folder && Directory.Exists(folder)
            ? [.. Directory.EnumerateFiles(folder, "*.xml").SelectMany(File.ReadLines).Select(line => Sprite().Match(line).Groups[1].Value),
                .. Directory.EnumerateFiles(folder, "*.png", SearchOption.AllDirectories).Select(file => Path.GetFileNameWithoutExtension(file))]
            : [];

    [GeneratedRegex("<sprite name=\"([^\"]+)\"")]
    private static partial Regex Sprite();
}
