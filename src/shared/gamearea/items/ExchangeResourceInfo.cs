namespace Shared.GameArea.Items;

/// <summary>The amount of a resource that the shop would give now to fill its storage, and the price.</summary>
public sealed record ExchangeResourceInfo
{
    public ExchangeResourceInfo(ExchangeData data, GameAreaState gameArea)
    {
        Data = data;
        var resource = data.Pack.FirstOrDefault()?.Item as CurrencyItem
            ?? throw new ArgumentException($"{data.Name} doesn't say which currency it fills up.", nameof(data));
        var limit = gameArea.Inventory.GetLimit(resource);
        var held = gameArea.Inventory.GetItemAmount(resource).Amount;
        var fillsUp = data.FillPercentage == 100;

        // In single precision, 3 of 10 is slightly more than 30 %, and is rounded up to 31 %. Keep it like this: with exact arithmetic,
        // some offers would only be hidden when the storage is fuller.
        if (limit == 0) Style = fillsUp ? VisualStyle.ShowDisableReasonStorage : VisualStyle.Hide;
        else if (data.FillPercentage < 100 && Math.Ceiling((float)held / limit * 100) >= data.FillPercentage) Style = VisualStyle.Hide;
        if (Style != VisualStyle.Show) return;

        var amount = fillsUp ? limit - held : (long)Math.Ceiling(limit * data.FillPercentage * 0.01);
        if (amount <= 0)        // The storage is full. It may even hold too much, if newer design data has made it smaller.
        {
            Style = VisualStyle.ShowDisabledReasonFull;
            return;
        }
        Resource = new(resource, amount);
        Price = gameArea.ConvertToPremium(Resource);
    }

    public ExchangeData Data { get; }
    public VisualStyle Style { get; }

    /// <summary>The resource that a purchase gives. This and <see cref="Price"/> are null if the resource isn't for sale now.</summary>
    public ItemAmount? Resource { get; }
    public ItemAmount? Price { get; }

    public enum VisualStyle
    {
        Show = 0,
        Hide = 1,

        /// <summary>The storage is full.</summary>
        ShowDisabledReasonFull = 2,

        /// <summary>There is no storage yet.</summary>
        ShowDisableReasonStorage = 3,
    }
}
