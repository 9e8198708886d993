using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Models;
using Shared.Utilities;

namespace Shared.GameArea.Rewards;

/// <summary>One candidate of a draw: a fixed item, or any item of a category.</summary>
[ProtoContract(61)]
public class PossibleItemModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] private PossibleItemAmount _possible;
    [ProtoMember(5)] public int Weight { get; private set; }
    [ProtoMember(6)] private ItemCategory _itemCategory;
    [ProtoMember(7)] private TokenType _tokenType;

    /// <summary>Draws the amount first and then the item. Another order would give other results.</summary>
    internal ItemAmount Generate(GameAreaState gameArea, Rand rand)
    {
        var amount = GenerateAmount(rand);
        if (_possible.Item is { } item) return new(item, amount);
        var items = GetItems(gameArea);
        return items.Count == 0 ? ItemAmount.None : new(items[rand.Next(items.Count)], amount);
    }

    /// <summary>The possible results of this candidate, for display.</summary>
    internal PossibleItemArray Get(GameAreaState gameArea)
    {
        var possible = new PossibleItemArray();
        if (_possible.Item is not null) possible.SafeMerge(_possible);
        else possible.SafeMerge(GetItems(gameArea).Select(item => new PossibleItemAmount(item, _possible.MinAmount, _possible.MaxAmount)));
        return possible;
    }

    /// <summary>
    /// Draws an amount between the bounds, of which the upper one is exclusive. If one of them is 0, the amount is always the other one.
    /// </summary>
    private int GenerateAmount(Rand rand) => _possible switch
    {
        { MinAmount: 0, MaxAmount: var max } => max,
        { MinAmount: var min, MaxAmount: 0 } => min,
        { MinAmount: var min, MaxAmount: var max } => rand.Next(min, max),
    };

    private List<Item> GetItems(GameAreaState gameArea) =>
        [.. gameArea.Config.Items.Where(item => item.ItemCategory == _itemCategory
            && (_itemCategory != ItemCategory.Token || _tokenType.HasFlag(TypeOf(item, gameArea))))];

    private static TokenType TypeOf(Item token, GameAreaState gameArea) =>
        gameArea.Cats.GetCatByToken(token) is not null ? TokenType.Exist
        : gameArea.Inventory.ContainsItemAmount(new(token, 1)) ? TokenType.Unlocked
        : TokenType.Locked;
}
