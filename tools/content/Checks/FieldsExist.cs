using Moxa.Content.Source;
using Newtonsoft.Json.Linq;

namespace Moxa.Content.Checks;

/// <summary>The game skips fields that it doesn't know, so that a slip of the pen would quietly do nothing.</summary>
public sealed class FieldsExist : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        where leaf.Type is null
        let name = ((JProperty)leaf.Value).Name
        select new Problem(Places.Origin(((JProperty)leaf.Value).Value), $"{record}: {record.Shape.Type.Name} has no field '{name}'.");
}
