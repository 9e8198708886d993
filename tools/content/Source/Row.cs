namespace Moxa.Content.Source;

/// <summary>One line of a series: its cells by column. A column that is missing here is looked up in the surrounding row.</summary>
public sealed class Row(Place place, IReadOnlyDictionary<string, string> cells, Row? outer = null, Row? next = null)
{
    public Place Place { get; } = place;

    /// <summary>The cell of a column; "next.column" reads the following row, and is empty after the last one.</summary>
    public string? this[string column] =>
        column.StartsWith("next.", StringComparison.Ordinal) && cells.ContainsKey(column[5..]) ? next?[column[5..]] ?? ""
        : cells.TryGetValue(column, out var cell) ? cell
        : outer?[column];

    public Row Within(Row? around, Row? following) => new(Place, cells, around, following);
}
