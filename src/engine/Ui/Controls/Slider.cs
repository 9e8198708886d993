using System.Numerics;
using Moxa.Engine.Input;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>
/// A value between a minimum and a maximum, shown as a bar. If the slider is interactable, the player can move the value.
/// </summary>
public sealed class Slider : Selectable, IPointerHandler, IDrag
{
    private Vector2 _shownOn;

    [SceneField]
    public float Min { get; set { field = value; Show(); } }
    [SceneField]
    public float Max { get; set { field = value; Show(); } } = 1;
    [SceneField]
    public bool WholeNumbers { get; set; }
    [SceneField]
    public float Value { get; set => Set(ref field, value); }

    /// <summary>The bar, which reaches from the left edge of its parent to the value.</summary>
    [SceneField]
    public RectTransform? Fill { get; set; }

    /// <summary>A second value to show, such as that of a building after its next upgrade.</summary>
    [SceneField]
    public float SecondValue { get; set { field = value; Show(); } }

    /// <summary>The bar of the second value.</summary>
    [SceneField]
    public RectTransform? SecondFill { get; set; }

    /// <summary>The handle. It moves from the left edge of its parent to the right one as the value grows.</summary>
    [SceneField]
    public RectTransform? Handle { get; set; }

    /// <summary>Whether the handle is a ball that rolls as it moves.</summary>
    [SceneField]
    public bool HandleRolls { get; set; }

    public event Action<float>? Changed;

    /// <summary>The value as a fraction of the range: 0 at <see cref="Min"/>, 1 at <see cref="Max"/>.</summary>
    public float NormalizedValue
    {
        get => Max > Min ? (Value - Min) / (Max - Min) : 0;
        set => Value = Min + (Max - Min) * value;
    }

    /// <summary>If the player can't move the value, the card or list behind the bar handles the pointer.</summary>
    bool IPointerHandler.HandlesPointer => Interactable;

    private RectTransform Track => (Handle ?? Fill)?.Parent as RectTransform ?? Rect;

    protected override void OnEnabled() => Show();

    protected override void OnFrame(float seconds)
    {
        if (Track.Size != _shownOn) Show();
    }

    public override void PointerDown(PointerEvent e)
    {
        base.PointerDown(e);
        Follow(e);
    }

    public void Drag(PointerEvent e) => Follow(e);

    private void Follow(PointerEvent e)
    {
        if (!IsInteractable) return;
        var point = World.Canvases.FromPixels(e.Position, Track);
        NormalizedValue = Math.Clamp((point.X - Track.Rect.Min.X) / Track.Size.X, 0, 1);
    }

    private void Set(ref float field, float value)
    {
        value = Math.Clamp(value, Min, Math.Max(Min, Max));
        if (WholeNumbers) value = MathF.Round(value);
        if (field == value) return;
        field = value;
        Show();
        Changed.TryInvoke(value);
    }

    private void Show()
    {
        if (!IsAlive) return;
        var (place, size) = (NormalizedValue, Track.Size);
        _shownOn = size;
        ShowFill(Fill, place);
        ShowFill(SecondFill, Max > Min ? Math.Clamp((SecondValue - Min) / (Max - Min), 0, 1) : 0);
        if (Handle is null) return;
        Handle.AnchorMin = Handle.AnchorMax = new(place, 0.5f);
        if (HandleRolls) Handle.LocalEuler = new(0, 0, -place * size.X / (Handle.Size.Y * MathF.PI) * 360);
    }

    private void ShowFill(RectTransform? fill, float place)
    {
        if (fill is null) return;
        // The fill is at least as long as it is high, because its round ends wouldn't be round otherwise.
        var least = _shownOn.X > 0 ? Math.Min(1, _shownOn.Y / _shownOn.X) : 0;
        (fill.AnchorMin, fill.AnchorMax) = (Vector2.Zero, new(Math.Max(place, least), 1));
        fill.Object.SetActive(place > 0);
    }
}
