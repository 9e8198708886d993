using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Dialogs;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Shop.ShopElements;

/// <summary>
/// A card of the shop. The front shows a price, or why the item can't be bought, and the back describes the item. Parts that a type of card
/// doesn't have are null.
/// </summary>
public abstract class ShopItemView : UiPanel<ShopPopup>
{
    private const float HalfFlipTime = 0.3f;
    private const float ShakeTime = 2, ShakePause = 3, ShakeHeight = 30, ShakeSwings = 5;

    [SceneField] private LText _header = null!;
    [SceneField] private Image? _icon = null;
    [SceneField] private Image _well = null!;
    [SceneField] private UiSelectable _buyButton = null!;
    [SceneField] private SceneObject? _infoSection = null;
    [SceneField] private LText? _info = null;
    [SceneField] private SceneObject? _unlockSection = null;
    [SceneField] private LText? _unlock = null;
    [SceneField] private SceneObject? _gotoButton = null;
    [SceneField] private SceneObject? _saleSection = null;
    [SceneField] private Label? _saleLabel = null;
    [SceneField] private NotificationView? _notificationView = null;

    private Content _content = new();
    private Tween? _highlightAnimation;
    private Tween? _animation;
    private bool _isInfoShown;
    private bool _isUnseen;

    /// <summary>The price of cards that cost money. Null on all others, whose button lists the price as items.</summary>
    [SceneField] public Label? PriceLabel { get; private set; }

    public object? Model { get; private set; }
    public bool IsHighlight => _highlightAnimation is not null;

    protected static GameAreaState GameArea => GameManager.GameArea;
    protected bool IsLocked => _content.IsLocked;

    /// <summary>The building that the player needs to unlock the card. Null if the card needs none.</summary>
    protected virtual BuildingItem? GotoModel => null;

    public void Setup(object model)
    {
        Model = model;
        FinishSetup();
    }

    public void Highlight() => _highlightAnimation ??= World.Tweens.Sequence()
        .Append(World.Tweens.Run(Shake, ShakeTime).Ease(Ease.Linear))
        .Wait(ShakePause)
        .Repeat()
        .On(this);

    public void StopHighlight()
    {
        _highlightAnimation?.Kill();
        _highlightAnimation = null;
        Rect.Shift = default;
    }

    /// <summary>Shows again whether the player can buy the item, and pay for it.</summary>
    public override void Refresh()
    {
        if (IsLocked) FinishSetup();
        else _buyButton.Object.Get<ItemsButtonView>()?.Refresh();
    }

    public async Task HandleBuyClick()
    {
        if (Popup.IsClosing) return;
        // Mark the card as seen now, even if it was never fully on the screen: after the purchase it may be gone.
        MarkSeen();
        await _buyButton.DisableWhile(() => HandleBuy(_buyButton.Object));
    }

    public async Task HandleGotoClick()
    {
        if (GotoModel is not { } model) return;
        if (GameArea.Buildings.GetBuildingsByModel(model) is [var building, ..])
        {
            await CloseShop();
            building.GetObject().SelectBuilding();
        }
        else Popup.SetActiveModel(ShopPopup.Page.Buildings, model);
    }

    /// <summary>Turns the card over.</summary>
    public void HandleInfo()
    {
        if (_infoSection is null) return;
        _isInfoShown = !_isInfoShown;
        _animation?.Kill();
        _animation = World.Tweens.Sequence()
            .Append(TurnTo(Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2)).Ease(Ease.InQuad))
            .Call(_isInfoShown ? ShowInfo : ShowContent)
            .Append(TurnTo(Quaternion.Identity))
            .On(this);

        Tween TurnTo(Quaternion end) => World.Tweens.To(() => Rect.LocalRotation, turn => Rect.LocalRotation = turn, end, HalfFlipTime);
    }

    /// <summary>Fills the card from <see cref="Model"/>, and ends with <see cref="Setup(Content)"/>.</summary>
    protected abstract void FinishSetup();

    /// <param name="sender">The button, from which the bought items fly.</param>
    protected abstract Task HandleBuy(SceneObject? sender);

    protected void Setup(Content content)
    {
        _content = content;
        // A locked card only looks disabled: it can still be turned over, if it has a back.
        var card = Object.Get<UiSelectable>()!;
        card.SetState(IsLocked ? SelectableState.Disabled : SelectableState.Normal);
        card.Enabled = _infoSection is not null;
        _icon?.ShowPreview(content.Preview, content.Sprite);
        _well.Material = UiSettings.GetGrayscaleMaterial(IsLocked);
        _icon?.Material = _well.Material;
        _well.Object.Get<CanvasGroup>()!.Alpha = IsLocked ? 0.55f : 1;
        _header.SetTextParams(content.Header);
        if (PriceLabel is not null) PriceLabel.Text = content.Price;
        else _buyButton.Object.Get<ItemsButtonView>()!.Setup(content.BuyContent);
        _saleLabel?.Text = content.Sale ?? "";
        _info?.SetTextParams(content.Info);
        if (IsLocked) _unlock?.SetTextParams(content.Unlock);
        _isUnseen = _notificationView is not null && ShopNotifications.HasNotification(content.NotificationKey);
        _notificationView?.SetVisible(_isUnseen);
        _notificationView?.SetGreenWarning();
        if (_isInfoShown) ShowInfo();
        else ShowContent();
    }

    protected virtual void ShowContent()
    {
        Clean();
        _header.Object.SetActive(true);
        _well.Object.SetActive(true);
        _unlockSection?.SetActive(IsLocked);
        _gotoButton?.SetActive(IsLocked && GotoModel is not null);
        _saleSection?.SetActive(!IsLocked && _content.HasSale);
        _buyButton.Object.SetActive(!IsLocked);
    }

    protected virtual void ShowInfo()
    {
        Clean();
        _infoSection?.SetActive(true);
    }

    /// <summary>Hides the parts of the card's front and back, before one of the two is shown.</summary>
    protected virtual void Clean()
    {
        foreach (var part in (SceneObject?[])[_header.Object, _infoSection, _unlockSection, _gotoButton, _saleSection, _buyButton.Object])
            part?.SetActive(false);
    }

    /// <summary>
    /// Closes the shop if it is open. It is closed already when the player has placed a decoration, and the card offers another one.
    /// </summary>
    protected Task CloseShop() => Popup.IsClosed ? Task.CompletedTask : Popup.Close();

    /// <returns>Whether the player can pay; if not, they have been told what is missing.</returns>
    protected static async Task<bool> CheckPrice(ItemAmount price)
    {
        if (GameArea.Inventory.ContainsItemAmount(price)) return true;
        await NotEnoughResourcesPopup.TryOpen(new([price], funcAccept: null, funcGo: null), force: false);
        return false;
    }

    protected override void OnFrame(float seconds)
    {
        // Wait until the shop is ready, because a new card isn't in its place before the layout has run.
        if (_isUnseen && Popup.IsReady && IsWhollyOnScreen()) MarkSeen();
    }

    protected override void OnDisabled()
    {
        _animation?.Kill();
        StopHighlight();
    }

    /// <summary>Marks the card as seen. Its badge stays until the shop is filled the next time.</summary>
    private void MarkSeen()
    {
        if (_isUnseen) ShopNotifications.HideNotification(_content.NotificationKey);
        _isUnseen = false;
    }

    /// <summary>Moves the card by its shift, because the strip's layout would overwrite its position.</summary>
    private void Shake(float t) => Rect.Shift = new(0, ShakeHeight * (1 - t) * MathF.Sin(t * ShakeSwings * MathF.PI));

    private bool IsWhollyOnScreen()
    {
        var screen = new Rect(-World.Canvases.Size / 2, World.Canvases.Size / 2);
        return screen.Contains(Rect.ToWorld(new(Rect.Rect.Min, 0)).AsVector2())
            && screen.Contains(Rect.ToWorld(new(Rect.Rect.Max, 0)).AsVector2());
    }

    public sealed record Content
    {
        public Sprite? Sprite { get; init; }

        /// <summary>An object whose copy is shown in place of the sprite.</summary>
        public SceneObject? Preview { get; init; }
        public TextParams Header { get; init; }
        public TextParams Info { get; init; }

        /// <summary>The reason why the item can't be bought. Empty if it can.</summary>
        public TextParams Unlock { get; init; }
        public ItemsButtonView.Content BuyContent { get; init; } = new();
        public string Price { get; init; } = "Unknown";
        public string? Sale { get; init; }
        public string NotificationKey { get; init; } = "";

        public bool IsLocked => !Unlock.IsEmpty;
        public bool HasSale => !string.IsNullOrEmpty(Sale);
    }
}
