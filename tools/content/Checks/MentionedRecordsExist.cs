/*
 * Looks up every reference in the design data by name and reports it if no record has that name,
 * or if the record found is of a class that doesn't fit the field. A record of a derived class
 * fits.
 */
using Moxa.Content.Source;
using Util;

namespace Moxa.Content.Checks;

/// <summary>One unknown name would leave a whole list empty in the game.</summary>
public sealed class MentionedRecordsExist : IFormCheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        foreach (var record in design.Records)
        {
            foreach (var leaf in record.Leaves().Where(leaf => leaf.IsReference))
            {
                var (origin, name) = (Places.Origin(leaf.Value), leaf.Value.ToString());
                if (design.Find(name) is not { } found)
                    yield return new(origin, $"{record}: there is no '{name}'.{Spelling.DidYouMean(name, NamesOf(design, leaf.Type!))}");
                else if (!found.Shape.Type.IsAssignableTo(leaf.Type))
                    yield return new(origin, $"{record}: '{name}' is a {found.Shape.Type.Name}, and a {leaf.Type!.Name} belongs here.");
            }
        }
    }

    /// <summary>
    /// Offers only names whose records would fit the field, so that following a suggestion can't
    /// lead to the complaint about the wrong class.
    /// </summary>
    private static IEnumerable<string> NamesOf(Design design, Type type) =>
        design.Records.Where(record => record.Shape.Type.IsAssignableTo(type)).Select(record => record.Name);
}
