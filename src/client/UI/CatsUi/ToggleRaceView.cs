using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>The bookmark of one race. When chosen, it sticks out further, and says how many of the race's cats are in town.</summary>
public sealed class ToggleRaceView : UiSelectable, IContentSetup<ToggleRaceView.Content>, IIndexSetup
{
    [SceneField] private Image _icon = null!;
    [SceneField] private Label _amount = null!;

    private Content? _content;
    private Tween? _animation;

    /// <summary>How far the bookmark sticks out: 0 at rest, 1 when it is chosen.</summary>
    private float _pulledOut;

    /// <param name="Race">Null for all cats.</param>
    public sealed record Content(CatRaceModel? Race, int TotalAmount);

    public CatRaceModel? Race => _content?.Race;

    private ToggleGroupRace Toggles => field ??= Object.InParents<ToggleGroupRace>()!;

    public void Setup(Content content)
    {
        _content = content;
        Refresh();
    }

    public void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{Race?.Name ?? "All"}";

    public void Refresh()
    {
        if (_content is null) return;
        _amount.Text = $"{GameManager.GameArea.Cats.Count(cat => Race is null || cat.Data.Race == Race)}/{_content.TotalAmount}";
        if (Race is not null) _icon.Show(Race.Icon);
        PullOut(IsOn ? 1 : 0);
    }

    public override void SetState(SelectableState state)
    {
        base.SetState(state);
        _animation?.Kill();
        var part = IsOn ? 1 : 0;
        // Not animated while the book is still opening, because nobody could see it.
        if (IsRunning) _animation = World.Tweens.To(() => _pulledOut, PullOut, part, Toggles.AnimationDuration).On(this);
        else PullOut(part);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _animation?.Kill();
    }

    private void PullOut(float part)
    {
        _pulledOut = part;
        Rect.SetSize(Rect.Size with { X = float.Lerp(Toggles.MinToggleWidth, Toggles.MaxToggleWidth, part) });
        _amount.Color = _amount.Color.WithAlpha(part);
        // The icon makes room for the count.
        _icon.Rect.Shift = new(0, _amount.FontSize / 2 * part);
    }
}
