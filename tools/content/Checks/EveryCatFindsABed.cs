using Shared.GameArea.Cats;

namespace Moxa.Content.Checks;

/// <summary>Each house gets enough beds for its cats, because a cat comes only into a free bed of its own house.</summary>
public sealed class EveryCatFindsABed : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from house in contents.Design.All<CatData>().GroupBy(cat => cat.One(nameof(CatData.House)))
        where house.Key is not null
        let beds = house.Key.Steps().LastOrDefault().Worth("_catCapacity")
        where beds < house.Count()
        select house.Key.Wrong($"{house.Count()} cats want to live here, and it never has more than {beds} beds.");
}
