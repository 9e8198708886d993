/*
 * Counts a house's residents from the town's cats on each call instead of storing them, so the
 * result follows every change of a cat's House.
 */
using Game.Protobuf;
using Shared.GameArea.Cats;

namespace Shared.GameArea.Buildings;

/// <summary>A house, in which a limited number of cats can live.</summary>
[ProtoContract(139)]
[ProtoInclude(100)]
public sealed class SpecializationCatHouse : Specialization
{
    public SpecializationCatHouse()
    {
    }

    public SpecializationCatHouse(Building building) : base(building)
    {
    }

    public IEnumerable<Cat> Cats => GameArea.Cats.Where(cat => cat.House == Building);
    public int Amount => Cats.Count();
    public int Capacity => Building.State.Metrics.CatCapacity;
    /// <summary>
    /// During an upgrade, the current level's capacity still applies: 3 cats of 4 leave space, 4
    /// don't.
    /// </summary>
    public bool HasFreeSpace => !Building.State.IsUnderInitialConstruction && Amount < Capacity;

    [ProtoDeserialized]
    protected override void Initialize() => base.Initialize();
}
