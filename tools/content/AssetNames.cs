using Moxa.Content.Source;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Moxa.Content;

/// <summary>Every model and icon that the design data names: what art has to exist.</summary>
public static class AssetNames
{
    public static IEnumerable<string> Of(Design design) =>
        design.Records.SelectMany(record => record.Leaves())
            .Where(leaf => leaf.Value.Parent is Newtonsoft.Json.Linq.JProperty { Name: nameof(AssetRef.Path) or nameof(BuildingUpgradeData.ModelName) or nameof(BuildingUpgradeData.ConstructionModelName) })
            .Select(leaf => $"{(leaf.Owner == typeof(SpriteRef) ? "icon" : "model")} {leaf.Value}")
            .Distinct()
            .Order(StringComparer.Ordinal);
}
