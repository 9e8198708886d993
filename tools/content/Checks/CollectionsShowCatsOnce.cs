using Shared.GameArea.Cats;
using Shared.GameArea.Collections;

namespace Moxa.Content.Checks;

/// <summary>A collection with a cat on it twice, or with something that isn't a cat, would never be full.</summary>
public sealed class CollectionsShowCatsOnce : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from collection in contents.Design.All<CollectionData>()
        let cats = collection.Many("_items")
        where cats.Count == 0 || cats.Distinct().Count() < cats.Count || cats.Any(cat => !cat.Is<CatData>())
        select collection.Wrong("it has to show cats, and each of them once.");
}
