using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Utilities;
using Util;

namespace Shared.GameArea.Offers;

/// <summary>Offers the tokens of a few cats every day, some of them at a discount.</summary>
[ProtoContract(86)]
public sealed partial class OffersManager
{
    private OffersConfigModel _config;

    public OffersManager()
    {
    }

    public OffersManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        Initialize();
    }

    /// <summary>Raised when there are new offers. The argument contains the offers of the day before.</summary>
    public event Action<IEnumerable<OfferData>>? Refreshed;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(2)] private List<OfferData> _activeOffers = [];
    [ProtoMember(3)] private Rand _random;
    [ProtoMember(4)] private bool _isActivated;

    public bool IsActivated => _isActivated;

    /// <summary>The offers of the day whose cat hasn't come to the town yet.</summary>
    public IEnumerable<OfferData> Offers => _activeOffers.Where(offer => !GameArea.IsCatSummoned(offer.CatModel));
    public bool HasOffers => Offers.Any();
    public TimeSpan RemainingTime => GameArea.GetTimeUntilDayChange();

    public OfferData? GetOffer(CatData catModel) => Offers.FirstOrDefault(offer => offer.CatModel == catModel);
    public bool HasOffer(CatData catModel) => GetOffer(catModel) is not null;

    public ItemAmount GetPrice(OfferData offer) =>
        new ItemAmount(GameArea.Config.PremiumItem, GameArea.Config.PremiumExchangeModel.PerOfferToken)
            .MultiplyWithMin(offer.CatModel.Purchase.Amount, 1);

    /// <remarks>
    /// In single precision, 10 % is slightly less than 0.1, so 10 % off 5 is still 5. Keep it like this: exact arithmetic would change
    /// prices.
    /// </remarks>
    public ItemAmount GetDiscountPrice(OfferData offer)
    {
        var price = GetPrice(offer);
        return price.Subtract(price.Multiply((decimal)(offer.Discount * 0.01f)).Amount);
    }

    [ProtoDeserialized]
    private void Initialize()
    {
        _config = GameArea.Config.OffersConfigModel;
        _random ??= new(GameArea.CurrentTime.Ticks);
        GameArea.DayChanged += Refresh;

        // Older towns were saved without this flag.
        _isActivated |= _activeOffers.Count > 0;
        if (!_isActivated) GameArea.AfterMeeting(_config.UnlockRequirement, Activate);
    }

    private void Activate()
    {
        _isActivated = true;
        Refresh();
    }

    private void Refresh()
    {
        if (!_isActivated) return;
        var discount = GenerateForType(OfferType.Discount, _config.ReservedForDiscount);
        var regular = GenerateForType(OfferType.Regular, _config.Amount - discount.Count);
        var previous = _activeOffers;
        _activeOffers = [.. discount, .. regular];
        Refreshed.TryInvoke(previous);
    }

    /// <summary>Draws offers by their weights. Those of the day before are only drawn again when there aren't enough others.</summary>
    private List<OfferData> GenerateForType(OfferType type, int amount)
    {
        var candidates = _config.OfferModels.Where(offer =>
            offer.Type == type && !GameArea.IsCatSummoned(offer.CatModel) && !GameArea.IsStarterPackCat(offer.CatModel)).ToList();
        var fresh = candidates.Except(_activeOffers).ToList();
        return (fresh.Count >= amount ? fresh : candidates).TakeRandomWeighted(offer => offer.Weight, _random, amount);
    }
}
