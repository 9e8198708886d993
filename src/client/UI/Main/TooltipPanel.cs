/*
 * Copies the card template for each tooltip and closes the copies again. Show stores a new card in
 * _justCreatedTooltip; OnLateFrame moves it to _currentTooltip once that is free, and only from
 * then on can a press or Escape close it. The panel hands itself to the card's Setup as the source
 * of templates and icons.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

public interface ITooltipObjectsProvider
{
    SceneObject? GetTemplate(TooltipType type);
    Sprite? GetNotificationIcon(NotificationType type);
}

/// <summary>Builds tooltips from its templates. A card stays open until the next press or Escape.</summary>
public sealed class TooltipPanel : UiComponent, ITooltipObjectsProvider
{
    [SceneField] private SceneObject _card = null!;
    [SceneField] private List<TooltipItem> _templates = [];
    [SceneField] private Sprite? _attentionIcon = null;

    private Tooltip? _currentTooltip;
    private Tooltip? _justCreatedTooltip;

    /// <summary>
    /// The card has its own field; other types are looked up by Kind, where the first match wins
    /// and no match gives null.
    /// </summary>
    public SceneObject? GetTemplate(TooltipType type) =>
        type == TooltipType.Tooltip ? _card : _templates.Find(item => item.Kind == type)?.Object;

    public Sprite? GetNotificationIcon(NotificationType type) => type == NotificationType.Attention ? _attentionIcon : null;

    public void Show(TooltipContent content)
    {
        // Replaces only a card that is still waiting; the current one is left to OnLateFrame.
        _justCreatedTooltip?.Hide();
        var card = _justCreatedTooltip = _card.Copy(Object).Get<Tooltip>()!;
        card.Object.SetActive(true);
        card.Setup(content, this);
        card.SetPosition(World.Canvases.FromPixels(World.Input.Pointer, Rect), Rect.Rect);
        card.Show();
    }

    public void Hide()
    {
        _currentTooltip?.Hide();
        _justCreatedTooltip?.Hide();
        _currentTooltip = _justCreatedTooltip = null;
    }

    protected override void OnLateFrame(float seconds)
    {
        // A press that selects the card's own object doesn't close it.
        var isPressedElsewhere = World.Input.WasPressed(MouseButton.Left) && World.Pointers.Selected != _currentTooltip?.Object;
        if (_currentTooltip is { } card && (isPressedElsewhere || World.Input.WasReleased(Key.Escape)))
        {
            card.Hide();
            _currentTooltip = null;
        }
        // Runs after the check above, so the press that opens a card can't close it too. If a
        // press outside card A shows card B, A is hidden and B takes its place in the same frame.
        if (_currentTooltip is null) (_currentTooltip, _justCreatedTooltip) = (_justCreatedTooltip, null);
    }
}
