using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Utilities;
using Util;

namespace Shared.IAP;

/// <summary>
/// The products that the shop sells for money. Its special packs, each with a cat, change every day: first there are packs for beginners,
/// and once the player has bought one of them, the regular packs.
/// </summary>
[ProtoContract(217)]
public sealed class PurchaseManager
{
    private IapConfigModel _config;
    private IapItem[] _storeItems = [], _iapItems = [];

    public PurchaseManager()
    {
    }

    public PurchaseManager(GameAreaState gameArea)
    {
        GameArea = gameArea;
        Initialize();
    }

    /// <summary>Raised when the packs of the day change, or when the store has sent its products.</summary>
    public event Action? Refreshed;

    [ProtoReference] public GameAreaState GameArea { get; private set; }

    /// <summary>The packs of the day. Empty before packs are activated, but also while the only remaining pack pauses.</summary>
    [ProtoMember(1)] private List<IAPData> _packs = [];
    [ProtoMember(2)] private ModelType _currentPackType = ModelType.StarterPack;

    /// <summary>The number of days for which the only remaining pack still pauses.</summary>
    [ProtoMember(3)] private int _dayCounter;
    [ProtoMember(4)] private Rand _random;

    /// <summary>The initial packs that haven't been offered yet.</summary>
    [ProtoMember(5)] private List<IAPData> _initialPacks = [];
    [ProtoMember(6)] private bool _isActivated;

    public bool IsPacksActivated => _isActivated;
    public IEnumerable<IAPData> ActivePacks => _packs.Where(IsPackSuitable);
    public TimeSpan RemainingTime => GameArea.GetTimeUntilDayChange();

    public IReadOnlyList<IAPData> IapModels => _config.Models;
    public IEnumerable<IAPData> IapPackModels =>
        IapModels.Where(model => model.ModelType is ModelType.StarterPack or ModelType.RegularPack);

    public IEnumerable<IapItem> PremiumItems => ItemsOfType(ModelType.PremiumPack);
    public IEnumerable<IapItem> StarterPacks => ItemsOfType(ModelType.StarterPack);
    public IEnumerable<IapItem> RegularPacks => ItemsOfType(ModelType.RegularPack);

    /// <summary>Sets the products that the store offers.</summary>
    public void SetItems(IEnumerable<IapItem> items)
    {
        _storeItems = [.. items];
        _iapItems = Array.FindAll(_storeItems, item => item.Enable);
        Refreshed.TryInvoke();
    }

    public IapItem? GetItem(IAPData model) => Array.Find(_iapItems, item => item.Model == model);
    public IEnumerable<IapItem> GetItems(IEnumerable<IAPData> models) => models.Select(GetItem).OfType<IapItem>();

    /// <param name="useEnabled">Whether to leave out products that the store knows but doesn't sell now.</param>
    public IapItem? GetShopItem(string productId, bool useEnabled = true) =>
        Array.Find(useEnabled ? _iapItems : _storeItems, item => item.Model?.ProductID == productId);

    public bool Contains(string productId) => GetShopItem(productId) is not null;

    /// <summary>
    /// Whether the pack is useful for the player, who must have neither its cat nor the cat's token. Also checks the type of the pack.
    /// </summary>
    public bool IsPackSuitable(IAPData model) =>
        model.ModelType == _currentPackType
        && model.Items.FirstOrDefault(item => item.Item?.ItemCategory == ItemCategory.Token) is { } token
        && !GameArea.IsCatSummoned(token.Item!)
        && !GameArea.Inventory.ContainsItemAmount(token);

    [ProtoDeserialized]
    private void Initialize()
    {
        _random ??= new(GameArea.CurrentTime.Ticks);
        _config = GameArea.Config.IapConfigModel;
        GameArea.DayChanged += Refresh;

        // Older towns were saved without this flag.
        _isActivated |= _packs.Count > 0 || _dayCounter > 0;
        if (_isActivated) return;
        _initialPacks = [.. _config.InitialPacks];
        GameArea.AfterMeeting(_config.UnlockRequirement, Activate);
    }

    private void Activate()
    {
        _isActivated = true;
        Refresh();
    }

    private void Refresh()
    {
        if (!_isActivated) return;
        if (_dayCounter > 0)
        {
            _packs.Clear();
            _dayCounter--;
            return;
        }

        var suitable = _config.Models.Where(IsPackSuitable).ToList();
        if (suitable.Count == 0) return;
        if (suitable.Count == 1)
        {
            _packs = suitable;
            _dayCounter = _random.Next(_config.OnePackMinCooldownDays, _config.OnePackMaxCooldownDays);
        }
        else if (_initialPacks.Count > 0)
        {
            _packs = [.. _initialPacks.Take(_config.ShowPacksAmount)];
            _initialPacks.RemoveRange(0, _packs.Count);
        }
        else
        {
            var others = suitable.Except(_packs).ToList();
            _packs = (others.Count < _config.ShowPacksAmount ? suitable : others).TakeRandomWeighted(_ => 100,
                _random, _config.ShowPacksAmount);
        }
        Refreshed.TryInvoke();
    }

    private IEnumerable<IapItem> ItemsOfType(ModelType type) => _iapItems.Where(item => item.Model.ModelType == type);

    /// <summary>Sent when a pack was bought. After a starter pack, only regular packs are offered.</summary>
    [ProtoContract(345)]
    [ProtoInclude(105)]
    public class NotifyPurchase : Command
    {
        public NotifyPurchase()
        {
        }

        public NotifyPurchase(IAPData model) => Model = model;

        [ProtoMember(1)] public IAPData Model { get; private set; }

        protected override void Execute()
        {
            var shop = GameArea.PurchaseManager;
            if (!shop._isActivated || Model is not { ModelType: ModelType.StarterPack }) return;
            shop._currentPackType = ModelType.RegularPack;
            shop._initialPacks.Clear();
        }
    }
}
