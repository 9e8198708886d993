using Game.Managers;
using Moxa.Engine.Storage;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Offers;
using Shared.Platform.Messages;
using Util;

namespace Game.UI.Shop;

/// <summary>
/// Remembers on the device which buildings and offers of the shop the player hasn't seen. A building is announced once, an offer every
/// time it comes.
/// </summary>
public sealed class ShopNotifications(GameAreaState area, Preferences preferences) : ManagerBase
{
    public const string KeyNotifications = "Shop_Notifications";

    /// <summary>Whether a model is unseen, by the model's name.</summary>
    private readonly Dictionary<string, bool> _notifications = [];
    private Action? _stopListening;
    private bool _isDirty;

    /// <summary>Raised when the number of unseen entries has changed, at most once per frame.</summary>
    public event Action<int>? Changed;

    /// <summary>The instance of the running game.</summary>
    public static ShopNotifications Instance => GameManager.Instance.ShopNotifications;

    /// <summary>The number of unseen entries that <see cref="Changed"/> has reported last.</summary>
    public int Count { get; private set; }

    public static bool HasNotification(string key) => Instance._notifications.GetValueOrDefault(key);
    public static void HideNotification(string key) => Instance.Hide(key);

    protected override void OnInitialize()
    {
        Read(preferences.Get(KeyNotifications));
        UpdateBuildings();
        UpdateOffers(oldOffers: []);
        area.OffersManager.Refreshed += UpdateOffers;
        _stopListening += () => area.OffersManager.Refreshed -= UpdateOffers;
        _stopListening += area.Dispatcher.Listen<BuildingState.Finish>(_ => UpdateBuildings());
        _stopListening += area.Dispatcher.Listen<OffersManager.Purchase>(purchase => Remove(purchase.Model.Name));
        _stopListening += area.Dispatcher.Listen<Cat.Summon>(_ => RemoveEndedOffers());
    }

    protected override void OnFrameUpdate()
    {
        if (!_isDirty) return;
        _isDirty = false;
        preferences.Set(KeyNotifications, string.Join(';', _notifications.Select(entry => $"{entry.Key}:{(entry.Value ? 1 : 0)}")));
        preferences.Save();
        var count = _notifications.Values.Count(isUnseen => isUnseen);
        if (count != Count) Changed.TryInvoke(Count = count);
    }

    protected override void OnRelease() => _stopListening?.Invoke();

    private void Read(string stored)
    {
        foreach (var entry in stored.Split(';'))
            if (entry.Split(':') is [var name, var flag, ..]) _notifications[name] = flag.StartsWith('1');
        _isDirty = _notifications.Count > 0;
    }

    private void UpdateBuildings()
    {
        foreach (var model in area.Config.Buildings)
            if (area.Buildings.GetBuildingCount(model) == 0 && area.CheckRequirements(model.InitialState.Requirements)) Add(model.Name);
    }

    private void UpdateOffers(IEnumerable<OfferData> oldOffers)
    {
        foreach (var offer in oldOffers) Remove(offer.Name);
        RemoveEndedOffers();
        foreach (var offer in area.OffersManager.Offers) Add(offer.Name);
    }

    /// <summary>
    /// Removes offers that have ended or whose cat was summoned. Without a card in the shop, they would stay unseen for ever.
    /// </summary>
    private void RemoveEndedOffers()
    {
        foreach (var offer in area.Config.OffersConfigModel.OfferModels.Except(area.OffersManager.Offers)) Remove(offer.Name);
    }

    private void Add(string name) => _isDirty |= _notifications.TryAdd(name, true);
    private void Remove(string name) => _isDirty |= _notifications.Remove(name);

    private void Hide(string name)
    {
        if (!_notifications.GetValueOrDefault(name)) return;
        _notifications[name] = false;
        _isDirty = true;
    }
}
