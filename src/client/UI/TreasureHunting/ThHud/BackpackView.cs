using System.Numerics;
using Game.Managers;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>The backpack into which found items fly. A click shows its content.</summary>
public sealed class BackpackView : UiPanel<ThHudPopup>, IFlyingItemConsumer
{
    [SceneField] private Grid _grid = null!;
    [SceneField] private BackpackItemView _cell = null!;
    [SceneField] private Image _backpackImage = null!;
    [SceneField] private Sprite _backpackOpened = null!;
    [SceneField] private Sprite _backpackClosed = null!;
    [SceneField] private float _animationDuration = 0.5f;

    private Tween? _animation;
    private Tween? _hop;
    private bool _isOpen;

    /// <summary>The amount of items that are still flying to the backpack.</summary>
    private long _amount;

    public Sprite? ResourceSprite => null;
    public RectTransform LandTransform => Rect;

    public void Setup()
    {
        _animation?.Kill();
        _isOpen = false;
        _grid.Transform.LocalScale = Vector3.Zero;
        ShowClosed();
    }

    public void HandleClick()
    {
        _isOpen = !_isOpen;
        _animation?.Kill();
        if (_isOpen) ShowBackPackContent();
        else HideBackPackContent();
    }

    /// <inheritdoc cref="Popup.PutAway"/>
    public bool PutAway()
    {
        if (!_isOpen) return false;
        HandleClick();
        return true;
    }

    public void PrepareAmount(long amount) => _amount += amount;
    public void Animate(float dt) { }

    public void ConsumePartialAmount(long amount)
    {
        _amount = Math.Max(0, _amount - amount);
        _hop?.Kill(complete: true);
        _hop = _backpackImage.Transform.PunchScale(new Vector3(0.25f), 0.3f);
        // The last icons may land when the game is over.
        if (_amount == 0 && Object.Active) RefreshItems();
    }

    private void ShowBackPackContent()
    {
        _grid.Object.SetActive(true);
        RefreshItems();
        _backpackImage.Sprite = _backpackOpened;
        _animation = _grid.Transform.ScaleTo(Vector3.One, _animationDuration).Ease(Ease.OutBack);
    }

    private void HideBackPackContent() =>
        _animation = _grid.Transform.ScaleTo(Vector3.Zero, _animationDuration).Ease(Ease.InBack).OnComplete(ShowClosed);

    private void ShowClosed()
    {
        _grid.Object.SetActive(false);
        _backpackImage.Sprite = _backpackClosed;
    }

    /// <summary>Fills the grid, with empty cells at the end to complete the last row. Without items, one row is empty.</summary>
    private void RefreshItems()
    {
        var items = GameManager.Instance.TreasureHuntingGame.GetCarriedItems();
        var rows = Math.Max(1, (items.Count + _grid.Columns - 1) / _grid.Columns);
        _grid.Transform.SetupItems([.. Enumerable.Range(0, rows * _grid.Columns).Select(items.ElementAtOrDefault)], _cell);
    }
}
