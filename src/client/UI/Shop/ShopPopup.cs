using System.Numerics;
using Game.Managers;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.UI.Shop.ShopElements;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>The shop: one strip of cards over six pages, with a tab for each page. The cards are made a few at a time.</summary>
[Popup(nameof(ShopPopup), PopupPriority.Common, blockedByTutorial: false,
    nameof(NotEnoughResourcesPopup), nameof(SuggestUpgradeBuildingPopup))]
public sealed class ShopPopup : Popup
{
    private const int CardsAFrame = 2;
    private const float ScrollTime = 0.3f;

    /// <summary>Takes the place of a model on the premium page while the store has no pack.</summary>
    private static readonly object _noPacks = new();

    [SceneField] private ShopToggleGroup _toggles = null!;
    [SceneField] private ScrollRect _scroll = null!;

    /// <summary>The panel in whose middle the HUD's counters are shown.</summary>
    [SceneField] private RectTransform _bottomPanel = null!;
    [SceneField] private OfferView _offerView = null!;
    [SceneField] private BuildingView _buildingView = null!;
    [SceneField] private ResourceView _resourceView = null!;
    [SceneField] private PremiumView _premiumView = null!;
    [SceneField] private SceneObject _noPacksNote = null!;

    /// <summary>All models, with and without a card.</summary>
    private readonly List<object> _models = [];

    /// <summary>The models that have no card yet, page by page.</summary>
    private readonly Queue<Queue<object>> _shopItems = [];
    private readonly List<int> _shopItemsCount = [];
    private readonly List<ShopItemView> _itemViews = [];
    private Page? _startPage;
    private object? _startModel;

    /// <summary>Whether to scroll to the start model's card. If false, the card is only highlighted, and the start page is shown.</summary>
    private bool _goesToStartModel;
    private Tween? _moving;

    /// <summary>A page's number is the index of its tab.</summary>
    public enum Page { Offers, Buildings, Decorations, Food, Materials, Premium }

    public static bool IsOpen => OpenShop is not null;

    /// <summary>Whether cards are still being created.</summary>
    public bool IsInitializing { get; private set; }

    /// <summary>Whether all cards are there, and the strip doesn't move by itself.</summary>
    public bool IsReady => !IsInitializing && _moving is not { IsRunning: true };

    /// <summary>The page whose tab is on.</summary>
    public Page? CurrentPage => (Page?)_toggles.Toggles.FirstOrDefault(tab => tab.IsOn)?.ToggleIndex;

    private static ShopPopup? OpenShop => GameManager.Instance.UI.FindOpenedPopup<ShopPopup>() is { IsOpened: true } shop ? shop : null;

    private RectTransform Strip => _scroll.Content;
    private float ItemWidth => _buildingView.Rect.Size.X;
    private float GroupSpacing => Strip.Object.Get<Row>()!.Gap;

    /// <param name="model">The model whose card is highlighted, if it has one.</param>
    public static async Task<ShopPopup> TryOpen(Page page, object? model = null, bool force = false)
    {
        if (OpenShop is { } shop)
        {
            shop.SetActiveModel(page, model);
            return shop;
        }
        var popup = await GameManager.Instance.UI.AddPopup<ShopPopup>(UIManager.Layers.Ui, force);
        (popup._startPage, popup._startModel) = (page, model);
        popup.Open();
        return popup;
    }

    /// <summary>Creates all cards again, and then scrolls to the page.</summary>
    public void RefreshPage(Page page)
    {
        (_startPage, _goesToStartModel) = (page, false);
        Refresh();
        // Take no clicks until the strip is at rest: a click could buy a card that is just passing under the pointer.
        Strip.Object.Get<CanvasGroup>()!.TakesHits = false;
    }

    /// <summary>Highlights the model's card and scrolls to it, or goes to the page if there is no such card.</summary>
    public void SetActiveModel(Page? page, object? model)
    {
        if (IsInitializing)
        {
            (_startPage, _startModel, _goesToStartModel) = (page, model, true);
            return;
        }
        ScrollTo(page, Highlight(model)?.Transform.SiblingIndex);
    }

    public void HandleToggle(UiSelectable toggle)
    {
        if (IsInitializing) _startPage = (Page)toggle.ToggleIndex;
        else ScrollTo((Page)toggle.ToggleIndex, index: null);
    }

    public void HandleScrollChanged()
    {
        if (!IsReady) return;
        var index = (int)MathF.Round(MathF.Abs(Strip.AnchoredPosition.X) / (ItemWidth + GroupSpacing));
        var page = 0;
        while (page < _shopItemsCount.Count && (index -= _shopItemsCount[page]) >= 0) page++;
        _toggles.Select(page < _shopItemsCount.Count ? page : 0);
    }

    public override void DebugOpen()
    {
        _startPage = Page.Offers;
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        base.OnOpen(isReopening);
        _goesToStartModel = true;
        Refresh();
    }

    protected override void OnTownChanged()
    {
        if (!Enum.GetValues<Page>().SelectMany(ModelsOf).SequenceEqual(_models))
        {
            if (IsInitializing) Refresh();
            else Relist();
        }
        foreach (var view in _itemViews) view.Refresh();
    }

    protected override void OnFrameUpdate()
    {
        if (IsClosing) return;
        // Every frame: the panel rises with the screen, and moves when the window is resized.
        HudPanel.AdjustCounters(_bottomPanel.GetCenterOfRectTransformInScreenSpace());
        if (IsInitializing) CreateNextCards();
    }

    protected override void OnClose() => HudPanel.ReleaseCounters();

    protected override void OnDisabled() => Clear();

    private static IEnumerable<object> ModelsOf(Page page)
    {
        var models = ShopCatalogue.Models(GameManager.GameArea, page);
        return page == Page.Premium ? models.DefaultIfEmpty(_noPacks) : models;
    }

    private void Clear()
    {
        StopMoving();
        Strip.DestroyAllChildren(immediate: true);
        _models.Clear();
        _shopItems.Clear();
        _shopItemsCount.Clear();
        _itemViews.Clear();
    }

    private void Refresh()
    {
        Clear();
        IsInitializing = true;
        Strip.AnchoredPosition = default;
        foreach (var page in Enum.GetValues<Page>())
        {
            var models = List(page);
            if (models.Count > 0) _shopItems.Enqueue(new(models));
        }
        _startPage = FirstFilled(_startPage);
        if (_startPage is { } start) _toggles.Select((int)start);
    }

    /// <summary>
    /// Adds the cards of new models, such as the offers of a new day, and removes those of old ones. All other cards are kept, and the
    /// player goes on looking at the same page.
    /// </summary>
    private void Relist()
    {
        var cards = _models.Zip(Strip.Children).ToDictionary(pair => pair.First, pair => pair.Second);
        var (page, cardsBefore) = (CurrentPage, FirstCard(CurrentPage));
        _models.Clear();
        _shopItemsCount.Clear();
        foreach (var model in Enum.GetValues<Page>().SelectMany(List))
        {
            if (cards.Remove(model, out var card)) card.SetAsLastSibling();
            else CreateCard(model);
        }
        foreach (var card in cards.Values) card.Object.DestroyNow();
        _itemViews.RemoveAll(view => !view.IsAlive);
        Strip.AnchoredPosition -= new Vector2((FirstCard(page) - cardsBefore) * (ItemWidth + GroupSpacing), 0);
        if (FirstFilled(page) is { } filled) _toggles.Select((int)filled);
        // The strip was on its way to a page, whose cards may have moved.
        if (_moving is { IsRunning: true }) ScrollTo(page, index: null);
    }

    /// <returns>The models of the page.</returns>
    private List<object> List(Page page)
    {
        var models = ModelsOf(page).ToList();
        _models.AddRange(models);
        _toggles.SetToggleVisibility((int)page, models.Count > 0);
        _shopItemsCount.Add(models.Count);
        return models;
    }

    /// <summary>Never creates cards of two pages in one frame, because the first card of each kind takes the longest.</summary>
    private void CreateNextCards()
    {
        var models = _shopItems.Peek();
        for (var i = 0; i < CardsAFrame && models.TryDequeue(out var model); i++) CreateCard(model);
        if (models.Count == 0) _shopItems.Dequeue();
        IsInitializing = _shopItems.Count > 0;
        if (IsInitializing) return;
        var start = Highlight(_startModel);
        ScrollTo(_startPage, _goesToStartModel ? start?.Transform.SiblingIndex : null);
    }

    private void CreateCard(object model)
    {
        var template = model switch
        {
            OfferData => _offerView.Object,
            BuildingItem => _buildingView.Object,
            ExchangeResourceInfo => _resourceView.Object,
            IapItem => _premiumView.Object,
            _ => _noPacksNote,
        };
        var card = template.Copy(Strip.Object);
        card.Name = template.Name;
        card.SetActive(true);
        if (card.Get<ShopItemView>() is not { } view) return;
        _itemViews.Add(view);
        view.Setup(model);
    }

    /// <returns>The model's card, if it has one.</returns>
    private ShopItemView? Highlight(object? model)
    {
        _itemViews.Find(view => view.IsHighlight)?.StopHighlight();
        var found = model is null ? null : _itemViews.Find(view => view.Model == model);
        found?.Highlight();
        return found;
    }

    private Page? FirstFilled(Page? from) =>
        from is { } page && _shopItemsCount.FindIndex((int)page, count => count > 0) is >= 0 and var found ? (Page)found : null;

    private int FirstCard(Page? page) => _shopItemsCount.Take((int?)page ?? 0).Sum();

    /// <param name="index">The index of a card; null for the first card of the page.</param>
    private void ScrollTo(Page? page, int? index)
    {
        if (index is null) page = FirstFilled(page);
        var card = index ?? FirstCard(page);
        Strip.UpdateLayout();
        var way = ItemWidth * card + GroupSpacing * Math.Max(0, card - 1);
        var end = -Math.Clamp(way, 0, Math.Max(0, Strip.Size.X - _scroll.Rect.Size.X));
        _moving?.Kill();
        _scroll.Enabled = false;
        _moving = World.Tweens.To(() => Strip.AnchoredPosition.X, x => Strip.AnchoredPosition = new(x, 0), end, ScrollTime)
            .On(this).OnComplete(StopMoving);
        if (page is not null) _toggles.Select((int)page);
    }

    private void StopMoving()
    {
        _moving?.Kill();
        _scroll.Enabled = true;
        Strip.Object.Get<CanvasGroup>()!.TakesHits = true;
    }
}
