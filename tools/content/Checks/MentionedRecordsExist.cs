using Moxa.Content.Source;

namespace Moxa.Content.Checks;

/// <summary>One name that leads nowhere would leave a whole list empty in the game.</summary>
public sealed class MentionedRecordsExist : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        foreach (var record in design.Records)
        {
            foreach (var leaf in record.Leaves().Where(leaf => leaf.IsReference))
            {
                var name = (string?)leaf.Value;
                if (design.Find(name) is not { } found)
                    yield return new(Places.Origin(leaf.Value), $"{record}: there is no '{name}'.{Closest(design, leaf.Type!, name)}");
                else if (!found.Shape.Type.IsAssignableTo(leaf.Type))
                    yield return new(Places.Origin(leaf.Value), $"{record}: '{name}' is a {found.Shape.Type.Name}, and a {leaf.Type!.Name} belongs here.");
            }
        }
    }

    private static string Closest(Design design, Type type, string? name)
    {
        var closest = design.Records.Where(record => record.Shape.Type.IsAssignableTo(type)).Select(record => record.Name).MinBy(other => Distance(other, name ?? ""));
        return closest is null ? "" : $" Did you mean '{closest}'?";
    }

    /// <summary>How many letters have to change to turn one word into the other.</summary>
    private static int Distance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (a[i - 1] == b[j - 1] ? 0 : 1)));
        }
        return row[^1];
    }
}
