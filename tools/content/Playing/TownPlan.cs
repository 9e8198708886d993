/*
 * Reads the table once, when the class is first used, and keeps it both as a list in the order of
 * the rows and as a lookup by thing.
 */
using System.Globalization;
using Moxa.Content.Source;
using Shared.GameArea;
using Shared.GameArea.Buildings;

namespace Moxa.Content.Playing;

/// <summary>The places of all buildings in a town that looks good. They are listed in TownPlan.tsv.</summary>
public static class TownPlan
{
    private const string File = "TownPlan.tsv";

    public static IReadOnlyList<(string Thing, BuildingParams Place)> All { get; } =
        [.. Tables.ReadTsv(Path.Combine(AppContext.BaseDirectory, File), File).Select(row => (row["thing"]!, Place(row)))];

    /// <summary>
    /// Must stay below All, because static initializers run from top to bottom. A thing without a
    /// row gives an empty sequence, not an error.
    /// </summary>
    public static ILookup<string, BuildingParams> Places { get; } = All.ToLookup(line => line.Thing, line => line.Place);

    /// <summary>
    /// Only the exact word "east" turns a building by 90 degrees; other values, or none, leave it
    /// unturned.
    /// </summary>
    private static BuildingParams Place(Row row) =>
        new(new(Number(row["x"]), Number(row["y"])), row["door"] == "east" ? GridRotation.Rotate90 : GridRotation.Rotate0);

    /// <summary>
    /// A missing cell or one that is no whole number throws, so the plan fails to load as a whole.
    /// </summary>
    private static int Number(string? cell) => int.Parse(cell!, CultureInfo.InvariantCulture);
}
