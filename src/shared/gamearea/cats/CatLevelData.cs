/*
 * Describes a cat's levels as a chain: each entry points to the following one through Next,
 * starting from CatRarityData.StartLevel. An entry holds the price, requirements and reward, the
 * energy limits, and one bonus for each profession that has one. GetBonus picks the single bonus
 * that matches a cat's profession and gives 0 for any other.
 */
using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

/// <summary>The design data of one level of a cat.</summary>
[ProtoContract(114)]
public class CatLevelData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    /// <summary>
    /// With a Cost of 50 on level 2 and an AddCost of 10 on level 1, the step from 1 to 2 takes 60.
    /// </summary>
    [ProtoMember(2)] public ItemAmount Cost { get; private set; }
    [ProtoMember(3)] public int Level { get; private set; }
    /// <summary>
    /// Null ends the chain, so there is no further level to reach.
    /// </summary>
    [ProtoMember(4)] public CatLevelData? Next { get; private set; }
    [ProtoMember(5)] public Reward? Reward { get; private set; }
    [ProtoMember(6)] public Requirement[]? Requirements { get; private set; }
    /// <summary>
    /// Exposed only as a clone, so that a caller who changes the amount doesn't alter the design
    /// data shared by other cats.
    /// </summary>
    [ProtoMember(7)] private ItemAmount? _addCost;
    [ProtoMember(8)] public long MaxEnergy { get; private set; }
    [ProtoMember(9)] public long RestoreEnergyPerHour { get; private set; }
    [ProtoMember(10)] public int ClassItemAmount { get; private set; }
    /// <summary>
    /// A cat uses just one of these bonus columns. A new column has no effect on GetBonus until a
    /// profession is mapped to it there.
    /// </summary>
    [ProtoMember(11)] public int CoinsBonus { get; private set; }
    [ProtoMember(12)] public int MaterialBonus { get; private set; }
    [ProtoMember(13)] public int FoodBonus { get; private set; }
    [ProtoMember(14)] public int EnergyBonus { get; private set; }
    [ProtoMember(15)] public int TokenBonus { get; private set; }
    [ProtoMember(16)] public int ThingsBonus { get; private set; }
    [ProtoMember(17)] public int TimeBonusMin { get; private set; }
    [ProtoMember(18)] public int PremiumBonus { get; private set; }

    /// <summary>The extra cost of the step from this level to the next, on top of the next level's <see cref="Cost"/>.</summary>
    public ItemAmount? AddCost => _addCost?.Clone();

    /// <summary>The bonus that a cat with this profession gives the town.</summary>
    public int GetBonus(ProfessionType profession) => profession switch
    {
        ProfessionType.Treasurer => CoinsBonus,
        ProfessionType.Handycat => MaterialBonus,
        ProfessionType.Baker => FoodBonus,
        ProfessionType.Trickster => TokenBonus,
        ProfessionType.Storekeeper => ThingsBonus,
        ProfessionType.Mayor => PremiumBonus,
        ProfessionType.Yogi => EnergyBonus,
        ProfessionType.Engineer => TimeBonusMin,
        _ => 0,
    };
}
