using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Utilities;

namespace Shared.GameArea.Rewards;

/// <summary>A reward: guaranteed items, and a number of draws from weighted candidates.</summary>
[ProtoContract(62)]
public class Reward : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] private ItemArray? _guarantee;
    [ProtoMember(3)] private int _possibleAmount;
    [ProtoMember(4)] private PossibleItemModel[]? _possible;

    /// <summary>
    /// Draws the reward. If <paramref name="rand"/> is null, a new generator is seeded with a number from the town's generator. The town's
    /// generator then advances by one step, however many draws there are, and not at all if there are none.
    /// </summary>
    public ItemArray Generate(GameAreaState gameArea, RewardType type, Rand? rand = null)
    {
        var result = GetGuarantee(gameArea, type);
        if (_possibleAmount <= 0 || _possible is not { Length: > 0 }) return result;
        rand ??= new Rand(gameArea.Random.Next());
        for (var i = 0; i < _possibleAmount; i++)
            result.SafeMerge(gameArea.ApplyEconomicMultiplier(Draw(_possible, gameArea, rand), type));
        return result;
    }

    public ItemArray GetGuarantee(GameAreaState gameArea, RewardType type)
    {
        var guarantee = new ItemArray();
        guarantee.SafeMerge(_guarantee);
        return gameArea.ApplyEconomicMultiplier(guarantee, type);
    }

    /// <summary>The possible results of a single draw, for display.</summary>
    public PossibleItemArray GetPossible(GameAreaState gameArea, RewardType type)
    {
        var possible = new PossibleItemArray();
        if (_possibleAmount == 0) return possible;
        foreach (var candidate in _possible ?? []) possible.SafeMerge(candidate.Get(gameArea));
        return gameArea.ApplyEconomicMultiplier(possible, type);
    }

    public bool HasGuaranteeItemCategory(ItemCategory category) =>
        _guarantee?.Any(item => item.Item?.ItemCategory == category) ?? false;

    private static ItemAmount Draw(PossibleItemModel[] candidates, GameAreaState gameArea, Rand rand) =>
        candidates.ChooseWeighted(candidate => candidate.Weight, rand)?.Generate(gameArea, rand) ?? ItemAmount.None;
}
