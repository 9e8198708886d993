using Moxa.Content.Source;
using Shared.Assets;

namespace Moxa.Content.Checks;

/// <summary>A key without a text would be shown to the player as it stands.</summary>
public sealed class MentionedTextsExist : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        where leaf.Owner == typeof(TextId) && leaf.Type == typeof(string) && contents.Languages[0][(string)leaf.Value!] is null
        select new Problem(Places.Origin(leaf.Value), $"{record}: {contents.Languages[0].Misses((string)leaf.Value!)}");
}
