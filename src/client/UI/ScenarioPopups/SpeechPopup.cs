using System.Numerics;
using Game.App.Scenarios.Highlights;
using Game.Localization;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.ScenarioPopups;

/// <summary>The tutorial's speech bubble. It stands beside its target, follows it, and stays on the screen.</summary>
[Popup(nameof(SpeechPopup))]
public sealed class SpeechPopup : Popup
{
    /// <summary>The least distance between the bubble and the edge of the screen, with room for the button below the bubble.</summary>
    private static readonly Vector2 _screenMargin = new(28, 56);

    /// <summary>The space that a bubble leaves free around an object of the scene, whose size it doesn't know.</summary>
    private static readonly Vector2 _sceneTargetExtent = new(60);

    [SceneField] private TextMessageTutorPanel _teletypePanel = null!;
    [SceneField] private SpeechTail _tail = null!;
    [SceneField] private SceneObject _completeButton = null!, _overlay = null!, _nextArrow = null!;

    private SceneObject? _target;
    private TutorPopupSettings _settings;
    private IReadOnlyList<TutorialPosition> _possiblePositions = [];
    private int _candidate;

    /// <summary>Where the bubble stands, in canvas space.</summary>
    public Rect BubbleArea => _teletypePanel.Object.AreaOnCanvas();
    public SceneObject? Target => _target is { IsAlive: true } ? _target : null;
    public bool TakesAllClicks => _settings.ButtonText is not null;

    /// <summary>Escape that is meant for the bubble must not close the screen behind it.</summary>
    internal override bool EndsBackWalk => TakesAllClicks;

    private Vector2 PanelSize => _teletypePanel.Rect.Size;

    public void Open(TutorPopupSettings context, SceneObject target)
    {
        (_settings, _target) = (context, target);
        Open();
    }

    public Task GetTeletypeFinished() => _teletypePanel.GetTeletypeTask;

    public override void DebugOpen() => Open(
        new(TutorialPosition.Right, TextParams.Format("tutor.text.t_catview_lucky_been_hiding"), "tutor.button.poor_baby", Radius: 150),
        GameManager.Instance.GameAreaObject.Buildings[0].Object);

    public override void OnBackButton()
    {
        if (_teletypePanel.IsTeletypeActive) _teletypePanel.StopTeletype();
        else if (_settings.ButtonText == "") SimpleClose();
    }

    /// <summary>
    /// Returns the middle of a bubble on this side of the target, without the offset. For objects of the scene, the sides are swapped:
    /// <see cref="TutorialPosition.Right"/> puts the bubble to the upper left, and <see cref="TutorialPosition.Bottom"/> above the object.
    /// </summary>
    public Vector2 GetTutorialElementPosition(TutorialPosition position)
    {
        var area = _target!.AreaOnCanvas();
        var (direction, gap) = (position.GetDirection(), position.GetRadiusOffset(_settings.Radius));
        return _target!.Transform is RectTransform
            ? area.Center + direction * (area.Size + PanelSize) / 2 + gap
            : area.Center + new Vector2(-direction.X, 1) * PanelSize / 2 - gap;
    }

    protected override void OnOpen(bool isReopening)
    {
        (_possiblePositions, _candidate) = (_settings.Anchor.GetPossiblePositions(), 0);
        _teletypePanel.Setup(_settings.ContentText);
        _overlay.SetActive(TakesAllClicks);
        if (_settings.ButtonText is { Length: > 0 } text) _completeButton.InChildren<LText>(inactive: true)!.ChangeTextId(text);
        OnFrameUpdate();
        Layout.Rebuild(_teletypePanel.Rect);
    }

    protected override void OnFrameUpdate()
    {
        var isTyped = !_teletypePanel.IsTeletypeActive;
        _completeButton.SetActive(isTyped && _settings.ButtonText is { Length: > 0 });
        _nextArrow.SetActive(isTyped && _settings.ButtonText == "");
    }

    protected override void OnLateFrame(float seconds)
    {
        if (Target is not { } target) return;
        var wanted = PlaceAt(_possiblePositions[_candidate]);
        if (_candidate < _possiblePositions.Count - 1 && KeepOnScreen(wanted) != wanted) _candidate++;
        var area = target.AreaOnCanvas();
        if (target.Transform is not RectTransform) area = new(area.Min - _sceneTargetExtent, area.Max + _sceneTargetExtent);
        _teletypePanel.Rect.AnchoredPosition = FindFreePlace(wanted, WithHighlightsUnder(KeepOnScreen(wanted), area));
        _tail.PointAt(area);
    }

    protected override void OnClose() => _teletypePanel.StopTeletype();

    private Vector2 PlaceAt(TutorialPosition position) => _settings.Offset + GetTutorialElementPosition(position);

    private Vector2 KeepOnScreen(Vector2 middle)
    {
        var room = Vector2.Max((World.Canvases.Size - PanelSize) / 2 - _screenMargin, Vector2.Zero);
        return Vector2.Clamp(middle, -room, room);
    }

    /// <summary>
    /// Enlarges the area that the bubble must not cover, so that it includes all highlights under the bubble: the player has to click them.
    /// </summary>
    private Rect WithHighlightsUnder(Vector2 middle, Rect free)
    {
        var highlights = OverlayDemon.Instance!.Shown;
        for (var i = 0; i < highlights.Count; i++)
        {
            if (highlights[i].Target is not { IsAlive: true, Transform: RectTransform } part) continue;
            var area = part.AreaOnCanvas();
            if (Covers(middle, area)) free = new(Vector2.Min(free.Min, area.Min), Vector2.Max(free.Max, area.Max));
        }
        return free;
    }

    /// <summary>
    /// Returns the wanted place or, if the bubble would cover its target there, the nearest place beside the target that has enough room.
    /// </summary>
    private Vector2 FindFreePlace(Vector2 wanted, Rect target)
    {
        var best = KeepOnScreen(wanted);
        if (!Covers(best, target)) return best;
        var nearest = float.MaxValue;
        foreach (var side in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
        {
            var place = KeepOnScreen(target.Center + side * ((target.Size + PanelSize) / 2 + _screenMargin));
            if (Covers(place, target) || Vector2.Distance(place, wanted) >= nearest) continue;
            (best, nearest) = (place, Vector2.Distance(place, wanted));
        }
        return best;
    }

    /// <summary>
    /// Whether the bubble would cover the target. Ignores an overlap of one unit, so that the two may touch in spite of rounding errors.
    /// </summary>
    private bool Covers(Vector2 middle, Rect target) =>
        target.Overlaps(new(middle - PanelSize / 2 + Vector2.One, middle + PanelSize / 2 - Vector2.One));
}
