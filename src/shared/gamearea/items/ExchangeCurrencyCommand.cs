/*
 * Works out what an offer gives and costs, then hands both to TryPurchase in one call. A pack has
 * fixed contents and a fixed price, while other offers are calculated from the town's current
 * state. Any refusal is thrown as a CommandException, and Result stays unset.
 */
using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Items;

/// <summary>Buys an offer of the shop for premium currency.</summary>
[ProtoContract(93)]
[ProtoInclude(103)]
public class ExchangeCurrencyCommand : Command
{
    public ExchangeCurrencyCommand()
    {
    }

    public ExchangeCurrencyCommand(ExchangeData data) => Data = data;

    [ProtoMember(1)] public ExchangeData Data { get; private set; }

    /// <summary>The items that were bought.</summary>
    public ItemArray Result { get; private set; }

    protected override void Execute()
    {
        if (Data is null) throw Refusal("Exchange Data is null.");
        // Merging into new arrays leaves the amounts in the design data untouched.
        var (result, price) = (new ItemArray(), new ItemArray());
        if (Data.Type == ExchangeType.Pack)
        {
            result.Merge(Data.Pack);
            price.Merge(Data.DiscountPrice);
        }
        else
        {
            var info = Data.GetExchangeResourceInfo(GameArea) ?? throw Refusal("Exchange Data is invalid.");
            // Resource and Price are set only when the style is Show, so the two lines below rely
            // on this check.
            if (info.Style != ExchangeResourceInfo.VisualStyle.Show) throw Refusal("Exchange Data is incorrect.");
            result.Merge(info.Resource!);
            price.Merge(info.Price!);
        }
        if (!GameArea.TryPurchase(price, result, ItemSourceType.CurrencyExchange, Data.Name))
            throw Refusal($"Cannot exchange '{result}'. Not enought '{price}'.");
        Result = result;
    }

    private CommandException Refusal(string reason) => new(this, CommandError.InvalidArgument, reason);
}
