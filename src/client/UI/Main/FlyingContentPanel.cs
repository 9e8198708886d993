using System.Numerics;
using Game.Assets;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.UI.CatsUi;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Platform.Logger;
using Util;

namespace Game.UI.Main;

/// <summary>Lets rewards fly from where they were earned to their counters. It only shows them: the inventory has them already.</summary>
public sealed class FlyingContentPanel : UiPanel<HudPanel>
{
    private sealed record Delivery(List<FlyingItem> Items, TaskCompletionSource Landed);

    [SceneField] private UICounter _coinsCounter = null!;
    [SceneField] private UICounter _premiumCounter = null!;
    [SceneField] private UICounter _pearlsCounter = null!;
    [SceneField] private UICounter _materialsCounter = null!;
    [SceneField] private UICounter _foodCounter = null!;
    [SceneField] private UICounter _experienceCounter = null!;
    [SceneField] private SceneObject _flyingItem = null!;

    private readonly Dictionary<Item, IFlyingItemConsumer> _lookup = [];
    private readonly List<Delivery> _inProgress = [];
    private readonly Queue<FlyingItem> _flyingItemsCache = [];
    private readonly Queue<Delivery> _removedTasks = [];
    private HudSettings _settings = null!;

    public bool IsExperienceFlying => _experienceCounter.InProcess;

    /// <summary>Splits an amount into nearly equal parts, one for each icon, and none of them empty.</summary>
    public static IEnumerable<long> Split(long amount, int icons)
    {
        for (var i = 0; i < Math.Min(amount, icons); i++) yield return amount / icons + (i < amount % icons ? 1 : 0);
    }

    /// <param name="items">
    /// The items that the inventory has accepted. With items that found no room, a counter would later run backwards.
    /// </param>
    /// <param name="sender">The object from which the items fly, on a screen or in the town. Null for the middle of the window.</param>
    /// <param name="receiver">Takes everything, cat tokens too, in place of the HUD's counters.</param>
    public DeliveringItems AddItems(IReadOnlyItemArray? items, SceneObject? sender, IFlyingItemConsumer? receiver)
    {
        if (items is not { Count: > 0 }) return DeliveringItems.Empty;
        var start = GetPoint(sender?.Transform);
        var delivery = new Delivery([], new());
        var tokens = new List<ItemAmount>();
        foreach (var entry in items.Where(entry => entry.Amount != 0))
        {
            if (receiver is not null) CreateFlyingItems(entry, start, receiver, delivery.Items);
            else if (entry.Item is null) Log.Error("Flying Item cannot be created. Item is null.");
            else if (entry.Item.ItemCategory == ItemCategory.Token) tokens.Add(entry);
            else if (FindCounter(entry.Item) is { } counter) CreateFlyingItems(entry, start, counter, delivery.Items);
        }
        _inProgress.Add(delivery);
        var tokensDelivered = delivery.Landed.Task.CallbackOrHandleErrors(_ => ShowTokens(tokens));
        return new(delivery.Landed.Task, tokensDelivered, dropPopupChain: tokens.Exists(GameManager.GameArea.CatCanBeSummoned));
    }

    /// <summary>Keeps a reward out of the counters until the result is disposed, so that a popup can show the reward first.</summary>
    public IDisposable HoldBack(IReadOnlyItemArray items)
    {
        var held = items.Select(entry => (Counter: FindCounter(entry.Item), entry.Amount)).ToList();
        return Listen(
            () => held.ForEach(entry => entry.Counter?.PrepareAmount(entry.Amount)),
            () => held.ForEach(entry => entry.Counter?.PrepareAmount(-entry.Amount)));
    }

    public override void OnFrameUpdate()
    {
        var dt = World.Clock.Delta;
        foreach (var counter in _lookup.Values) counter.Animate(dt);
        foreach (var delivery in _inProgress)
        {
            Fly(delivery.Items, dt);
            if (delivery.Items.Count == 0) _removedTasks.Enqueue(delivery);
        }
        // Complete the tasks after the loop, because code that awaits a delivery may add the next one.
        while (_removedTasks.TryDequeue(out var delivery))
        {
            _inProgress.Remove(delivery);
            delivery.Landed.SetResult();
        }
    }

    protected override void OnCreated()
    {
        var config = GameManager.GameArea.Config;
        Register(_coinsCounter, config.CoinItem);
        Register(_premiumCounter, config.PremiumItem);
        Register(_pearlsCounter, config.PearlsItem);
        Register(_materialsCounter, config.MaterialsItem);
        Register(_foodCounter, config.FoodItem);
        Register(_experienceCounter, config.ExperienceItem);
        _settings = GameManager.UiSettings.HudSettings;
    }

    private void Register(UICounter counter, Item item) => _lookup[item] = counter.Initialize(item);

    private IFlyingItemConsumer? FindCounter(Item? item) => item is null ? null : _lookup.GetValueOrDefault(item);

    private static void ShowTokens(List<ItemAmount> tokens)
    {
        if (tokens.Count > 0) TokenPopup.TryOpen(tokens);
    }

    private void Fly(List<FlyingItem> items, float dt)
    {
        for (var i = items.Count - 1; i >= 0; i--)
        {
            if (items[i].CanUpdate(dt)) continue;
            _flyingItemsCache.Enqueue(items[i]);
            items.RemoveAt(i);
        }
    }

    private void CreateFlyingItems(ItemAmount entry, Vector2 start, IFlyingItemConsumer consumer, List<FlyingItem> flying)
    {
        // When the player loses items, nothing flies: the counter simply runs down.
        if (entry.Amount < 0) return;
        var finish = GetPoint(consumer.LandTransform);
        var spread = Vector2.Distance(start, finish) * _settings.FlyingItemsDistribution;
        PlaySound(entry.Item);
        foreach (var amount in Split(entry.Amount, _settings.AmountItemsPerType))
        {
            var item = _flyingItemsCache.TryDequeue(out var idle) ? idle : CreateFlyingItem();
            item.Setup(consumer, entry.Item, start, (start + finish) / 2 + Luck.InUnitCircle() * spread, amount);
            flying.Add(item);
        }
        consumer.PrepareAmount(entry.Amount);
    }

    private FlyingItem CreateFlyingItem()
    {
        var item = _flyingItem.Copy(Object).Get<FlyingItem>()!;
        item.Initialize(GetPoint);
        return item;
    }

    private void PlaySound(Item? item)
    {
        var (config, sounds) = (GameManager.GameArea.Config, SoundGeneralHolder.Instance);
        var sound = item == config.PremiumItem ? sounds?.FlyingResourcePremium
            : item == config.CoinItem ? sounds?.FlyingResourceCoin
            : item == config.PearlsItem ? sounds?.FlyingResourcePearl
            : item == config.FoodItem ? sounds?.FlyingResourceFood
            : item == config.MaterialsItem ? sounds?.FlyingResourceMaterial
            : item == config.ExperienceItem ? sounds?.FlyingResourceApplause
            : item?.ItemCategory == ItemCategory.ExpansionUnlock ? sounds?.FlyingResourceMoon
            : null;
        SoundManager.Instance?.PlayClipGroup(sound, Transform);
    }

    private Vector2 GetPoint(Transform? place) => World.Canvases.FromPixels(ConvertSenderToScreenSpace(place), Rect);

    private Vector2 ConvertSenderToScreenSpace(Transform? sender) => sender switch
    {
        RectTransform => sender.GetCenterOfRectTransformInScreenSpace(),
        not null when CameraManager.MainCamera is { } camera => camera.PointOnScreen(sender.Position),
        _ => Rect.GetCenterOfRectTransformInScreenSpace(),
    };
}
