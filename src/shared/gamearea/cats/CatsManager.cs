using System.Collections;
using Game.Protobuf;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats;

/// <summary>All cats of a town, in the order in which they were added.</summary>
[ProtoContract(121)]
public sealed class CatsManager : IReadOnlyList<Cat>
{
    public CatsManager()
    {
    }

    public CatsManager(GameAreaState gameArea) => GameArea = gameArea;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private List<Cat> _cats = [];

    public int Count => _cats.Count;
    public Cat this[int index] => _cats[index];

    public Cat AddCat(CatData data, Building catHouse)
    {
        var cat = new Cat(GameArea, data, catHouse);
        _cats.Add(cat);
        cat.CalculateBonus();
        return cat;
    }

    public Cat? GetCat(long unitId) => GameArea.GetUnit<IGameAreaUnit>(unitId, throwIfNotFound: false) as Cat;

    /// <summary>The cats of a profession. Evaluated lazily: a cat that is added later is included.</summary>
    public IEnumerable<Cat> GetCats(ProfessionType profession) => _cats.Where(cat => cat.Data.Profession == profession);

    public int GetCatCount(CatData model) => _cats.Count(cat => cat.Data.Name == model.Name);
    public Cat? GetCatByToken(Item token) => _cats.Find(cat => cat.Data.Purchase.Item == token);

    /// <summary>Removes the cats that aren't in the design data any more.</summary>
    [ProtoDeserialized]
    private void Initialize() => _cats.DestroyAll(cat => cat.Data is null);

    public IEnumerator<Cat> GetEnumerator() => _cats.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
