/*
 * Counts the entries of lists that are read side by side, and reports each record in which the
 * counts differ. The table names the classes and their fields, and Find applies it to all design
 * records.
 */
using Shared.GameArea.Dialogs;
using Shared.TreasureHunting.Models;
using Shared.TreasureHunting.Models.Dungeon;

namespace Moxa.Content.Checks;

/// <summary>Some lists of a record belong together entry by entry, so they need the same length.</summary>
public sealed class ParallelListsMatch : ICheck
{
    private static readonly (Type Class, string[] Fields)[] _together =
    [
        (typeof(ThModSimpleObstacleDifficultyModel), ["_obstacles", "_amounts"]),
        (typeof(DungeonModSimpleObstacleDifficultyModel), ["_obstacles", "_amounts"]),
        (typeof(DungeonFindDoorDifficultyModel), ["_chestsModels", "_chestsAmounts", "_chestsHiddenAmounts"]),
        (typeof(DialogModel), ["_dialogs", "_characterSprites"]),
    ];

    /// <summary>
    /// The class has to be exactly the one in the table, so a derived class needs its own row. An
    /// absent list counts as 0 entries: lengths 3, 3 and 0 are reported, but 0 and 0 agree.
    /// </summary>
    public IEnumerable<Problem> Find(Contents contents) =>
        from pair in _together
        from record in contents.Design.Records.Where(record => record.Shape.Type == pair.Class)
        let lengths = pair.Fields.Select(field => record[field]?.Count() ?? 0).ToList()
        where lengths.Distinct().Count() > 1
        select record.Wrong($"{string.Join(", ", pair.Fields)} have {string.Join(", ", lengths)} entries and belong together one by one.");
}
