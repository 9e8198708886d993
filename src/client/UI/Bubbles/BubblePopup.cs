using System.Numerics;
using Game.Managers;
using Game.UI.Buildings;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI.Bubbles;

/// <summary>A speech or thought bubble over a cat or a building, with a picture that can be clicked.</summary>
[Popup(nameof(BubblePopup))]
public sealed class BubblePopup : GamePopup, IPointerClick
{
    private const string Things = "Thing";

    /// <summary>One image for each <see cref="Icon"/>, in the order of the enum.</summary>
    [SceneField] private List<Image> _icons = [];

    /// <summary>One bubble for each <see cref="Mode"/>, in the order of the enum.</summary>
    [SceneField] private List<SceneObject> _modes = [];
    [SceneField] private Image _image = null!;
    [SceneField] private Button _button = null!;

    private Action? _onClick;

    public enum Icon { CareFirst, CareSecond, GuidanceBuilding, GuidanceCat, Digging, Attention, Search, Ads }

    public enum Mode { Talk, Dream }

    public void Open(SceneObject target, Options options, Action? onClick)
    {
        var sprite = options.IconValue < 0 ? options.Sprite : _icons[options.IconValue].Sprite;
        _image.Show(sprite);
        _onClick = onClick;
        // Scripts find a bubble by its picture's name. All wished items share one name, as a script can't know which item a cat wants.
        var shown = Path.GetFileName(sprite?.Name) ?? "";
        Object.Name = $"{nameof(BubblePopup)}_{(shown.StartsWith(Things, StringComparison.Ordinal) ? Things : shown)}";
        _button.Interactable = options.ModeValue == Mode.Talk;
        // Gifts that lie close together are picked up with quick clicks.
        _button.Series = options.IconValue == (int)Icon.Attention ? "gifts" : null;
        for (var i = 0; i < _modes.Count; i++) _modes[i].SetActive(i == (int)options.ModeValue);
        Open(target);
    }

    public void OnClick() => _onClick?.Invoke();

    /// <summary>Also hides the bubble while a building is being placed, because the building's buttons would push it away.</summary>
    protected override void UpdatePosition()
    {
        base.UpdatePosition();
        Object.Get<CanvasGroup>()!.Alpha = GameManager.Instance.GameAreaObject.EditableBuilding is null ? 1 : 0;
    }

    /// <summary>Also keeps clear of an expansion's counter and unlock button.</summary>
    protected override Vector2 KeepClear(Vector2 place, Rect rect)
    {
        foreach (var darkness in World.Active<ExpansionPopup>())
            place += HudObstacle.WayOut(new(place + rect.Min, place + rect.Max), darkness.Area);
        return base.KeepClear(place, rect);
    }

    // Only called for thought bubbles, because speech bubbles contain a button that takes their clicks.
    void IPointerClick.PointerClick(PointerEvent e) => OnClick();

    public sealed record Options
    {
        public Options(Icon icon, Mode mode) => (IconValue, ModeValue) = ((int)icon, mode);
        public Options(Sprite? sprite, Mode mode) => (Sprite, ModeValue) = (sprite, mode);

        public Mode ModeValue { get; }

        /// <summary>The <see cref="Icon"/> to show. Negative if <see cref="Sprite"/> is shown instead.</summary>
        public int IconValue { get; } = -1;
        public Sprite? Sprite { get; }
    }
}
