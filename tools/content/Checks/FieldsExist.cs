using Moxa.Content.Source;
using Newtonsoft.Json.Linq;
using Util;

namespace Moxa.Content.Checks;

/// <summary>The game skips unknown fields, so a misspelt one would have no effect and no error.</summary>
public sealed class FieldsExist : IFormCheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        where leaf.Type is null
        let field = (JProperty)leaf.Value
        select new Problem(Places.Origin(field.Value), field.Name == Shape.ClassWord
            ? $"{record}: there is no class '{field.Value}' that could stand here."
            : $"{record}: {leaf.Owner!.Name} has no field '{field.Name}'."
                + Spelling.DidYouMean(field.Name, Shape.Of(leaf.Owner).Fields.Keys));
}
