using Game.Managers;
using Game.UI;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;

namespace Game.Gameboard.Cats.Indicator;

/// <summary>A view that is a popup over the cat. If the popup is still opening, <see cref="Hide"/> waits for it.</summary>
public abstract class PopupIndicatorView<TPopup>(SceneObject cat) : ICatIndicatorView where TPopup : GamePopup
{
    private Task<TPopup>? _openTransition;

    public abstract bool IsActive { get; }

    protected SceneObject Cat => cat;

    public virtual void Show() =>
        _openTransition = GameManager.Instance.UI.GetPopupAsync<TPopup>(UIManager.Layers.World, Open).HandleErrors();

    public async Task Hide()
    {
        if (_openTransition is not { } opening) return;
        _openTransition = null;
        await (await opening).Close();
    }

    protected abstract void Open(TPopup popup);
}

/// <summary>The bubble with which a cat invites the player to a mini-game. It stays open if the game can't start after a click.</summary>
public sealed class MinigameTriggerIndicatorView(SceneObject cat) : PopupIndicatorView<BubblePopup>(cat)
{
    private BubblePopup.Options _options = null!;
    private Action? _onClick;

    public override bool IsActive => _onClick is not null;

    public void SetOpened(BubblePopup.Options options, Action onClick) => (_options, _onClick) = (options, onClick);
    public void SetHidden() => _onClick = null;

    protected override void Open(BubblePopup popup) => popup.Open(Cat, _options, () => _onClick?.Invoke());
}

/// <summary>Shows that a cat sleeps.</summary>
public sealed class SleepIndicatorView(SceneObject cat) : PopupIndicatorView<SleepPopup>(cat)
{
    public bool IsAsleep { get; set; }
    public override bool IsActive => IsAsleep;

    protected override void Open(SleepPopup popup) => popup.Open(Cat);
}
