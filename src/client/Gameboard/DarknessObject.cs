using System.Numerics;
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.Sound;
using Game.UI.Buildings;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Game.Gameboard;

/// <summary>The darkness over an expansion. It can only get thinner. When it is gone, the next darkness starts to thin.</summary>
public sealed class DarknessObject : Component
{
    public enum Intensity { Full, Half, None }

    private const float HalfOfBase = 0.7f;
    private const float DrowsyEyes = 0.55f;
    /// <summary>Where the popup hangs on the way from the town's middle (0) to the middle of the darkness (1).</summary>
    private const float PopupPointDistance = 0.7f;

    private static readonly ShaderProperty _mistColorId = new("_MistColor");
    private static Color _mistColor;

    [SceneField] private Mist _renderer = null!;
    [SceneField] private InteractableObjectPoint _popupPoint = null!;
    [SceneField] private DarknessEyes _eyes = null!;
    /// <summary>Seconds.</summary>
    [SceneField] private float _changeIntensityDuration = 1;

    private float _baseValue, _currentValue, _nextValue;
    private float _time;
    private TaskCompletionSource<bool>? _changeIntensity;
    private Intensity _intensity;
    private Task<ExpansionPopup>? _expansionPopupTask;

    public Expansion Expansion { get; private set; } = null!;
    /// <summary>The middles of the cells that the darkness covers, by x and z.</summary>
    public IReadOnlyList<Vector2> Squares => _renderer.Squares;

    public void Setup(Expansion expansion)
    {
        Object.SetActive(true);
        Object.Name = $"Darkness{expansion.Id}";
        Expansion = expansion;
        Cover(expansion);
        if (expansion.Previous is { IsUnlocked: true }) SetIntensity(Intensity.Half, immediately: true);
        else ShowEyes(_currentValue);
    }

    /// <returns>Ends when the darkness has changed.</returns>
    public Task SetIntensity(Intensity intensity, bool immediately)
    {
        if (_intensity >= intensity)
        {
            if (Expansion.GameArea.ExpansionManager.Current is not null)
                Log.Error($"Impossible to set intensity ({intensity}) from {_intensity}");
            return Task.CompletedTask;
        }
        if (intensity == Intensity.None) HudPanel.BlockInput(true);
        else ShowExpansionPopup();
        if (_changeIntensity is not null) FinishChange();
        _intensity = intensity;
        _nextValue = GetIntensityValue(intensity);
        if (immediately)
        {
            _baseValue = _nextValue;
            SetMaterialIntensity(_nextValue);
            return Task.CompletedTask;
        }
        if (intensity == Intensity.None)
            GameManager.UiSettings.FxSettings.DarknessLiftFX.PlayInFrontOf(_popupPoint.Transform.Position);
        _time = _changeIntensityDuration;
        _changeIntensity = new();
        GameManager.Instance.FrameUpdate += HandleFrameUpdate;
        return _changeIntensity.Task;
    }

    public void ShowExpansionPopup() => _expansionPopupTask ??= ExpansionPopup.TryOpen(this).HandleErrors();

    public void HideExpansionPopup()
    {
        if (_expansionPopupTask is { } opening) opening.CallbackOrHandleErrors(_ => opening.Result.SimpleClose());
        _expansionPopupTask = null;
    }

    /// <summary>Lets the items that a hunt has found for this darkness fly into its counter.</summary>
    /// <returns>Ends when all items have arrived.</returns>
    public async Task AddTargetItems(int itemsCount, Transform sender)
    {
        if (_expansionPopupTask is null) return;
        await AddItems(await _expansionPopupTask, sender, new ItemArray(new ItemAmount(Expansion.Data.UnlockItem, itemsCount)));
    }

    public static Task AddItems(ExpansionPopup popup, Transform sender, IReadOnlyItemArray items) => Task.WhenAll(
        items.Select(item => HudPanel.AddFlyingItems(new ItemArray(item), sender.Object, popup.GetConsumer(item.Item!)).AllDelivered));

    public float GetIntensityValue(Intensity intensity) => intensity switch
    {
        Intensity.Full => 1,
        Intensity.Half => _baseValue * HalfOfBase,
        _ => 0,
    };

    public void SetMaterialIntensity(float value)
    {
        _currentValue = value;
        _renderer.Material.Set(_mistColorId, _mistColor.WithAlpha(value));
        ShowEyes(value);
    }

    protected override void OnCreated()
    {
        _mistColor = _renderer.SharedMaterial.GetColor(_mistColorId);
        _baseValue = _currentValue = _mistColor.A;
        _renderer.RollsBelow = GetIntensityValue(Intensity.Half);
    }

    protected override void OnDestroyed()
    {
        if (GameManager.Instance is not { IsDestroying: false } game) return;
        game.FrameUpdate -= HandleFrameUpdate;
        if (_intensity == Intensity.None) HudPanel.BlockInput(false);
        HideExpansionPopup();
    }

    private void HandleFrameUpdate()
    {
        _time -= World.Clock.Delta;
        SetMaterialIntensity(float.Lerp(_nextValue, _baseValue, Math.Clamp(_time / _changeIntensityDuration, 0, 1)));
        if (_time > 0) return;
        FinishChange();
        if (_intensity == Intensity.None) PassOn().HandleErrors();
    }

    private void FinishChange()
    {
        GameManager.Instance.FrameUpdate -= HandleFrameUpdate;
        _baseValue = _nextValue;
        SetMaterialIntensity(_nextValue);
        var change = _changeIntensity;
        _changeIntensity = null;
        change?.TrySetResult(true);
    }

    /// <summary>
    /// Makes the darkness over the next expansion thinner, and then destroys this object, because its own expansion is unlocked.
    /// </summary>
    private async Task PassOn()
    {
        if (Expansion.Next is { IsUnlocked: false } next && next.GetDarknessObject() is { } darkness)
        {
            var change = darkness.SetIntensity(Intensity.Half, immediately: false);
            SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.OpenNewArea, Transform);
            await change;
        }
        Object.Destroy();
    }

    /// <summary>The eyes are wide open in the darkness that lifts next, and close as it does. Elsewhere they are half closed.</summary>
    private void ShowEyes(float value)
    {
        var thick = Math.Clamp((value - HalfOfBase) / (1 - HalfOfBase), 0, 1);
        _eyes.Open(Math.Clamp(value / HalfOfBase, 0, 1) * float.Lerp(1, DrowsyEyes, thick), thick);
    }

    /// <summary>Covers the cells of the expansion.</summary>
    private void Cover(Expansion expansion)
    {
        var cells = expansion.GameArea.Area.GridCells;
        var squares = new List<Vector2>();
        for (var y = 0; y < cells.Data.Height; y++)
            for (var x = 0; x < cells.Data.Width; x++)
            {
                if (cells.GetCellExpansionId(x, y) != expansion.Data.ExpansionId) continue;
                var place = cells.GridToWorld(new GridPosition(x, y));
                squares.Add(new(place.X, place.Z));
            }
        _renderer.Size = new(GridExtensions.CellSize);
        _renderer.Squares = squares;
        if (squares.Count == 0) return;
        // This point lies between the darkness and the town's middle, which is at 0. Put the popup over the nearest cell, because the point
        // itself may be outside a bent piece of land.
        var point = squares.Aggregate(Vector2.Add) / squares.Count * PopupPointDistance;
        MoveTo(_popupPoint, squares.MinBy(square => Vector2.DistanceSquared(square, point)));
    }

    private static void MoveTo(Component part, Vector2 place) => part.Transform.Position = new(place.X, part.Transform.Position.Y, place.Y);
}
