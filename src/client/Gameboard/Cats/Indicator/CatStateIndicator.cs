/*
 * Keeps one view for each thing the bubble can show, and lets the state of these views decide
 * which one is current. Each public method first changes the views and then calls RefreshView,
 * which looks for the first active one. If that differs from the current view, Swap records it at
 * once and queues the visible change, so _currentView can be ahead of what is on the screen.
 */
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;
using Shared.Platform.Execution;

namespace Game.Gameboard.Cats.Indicator;

/// <summary>
/// The bubble over a cat's head. It shows the active view with the highest priority, after the previous view has been hidden.
/// </summary>
public sealed class CatStateIndicator
{
    private readonly ExecQueue _execQueue = new();
    private readonly VoidIndicatorView _invisibleView = new();
    private readonly AdsIndicatorView _adsView;
    private readonly MinigameTriggerIndicatorView _minigameTriggerView;
    private readonly MinigameIndicatorView _minigameView;
    private readonly ICatIndicatorView[] _priorities;
    private ICatIndicatorView _currentView;

    public CatStateIndicator(SceneObject cat)
    {
        _adsView = new(cat, GameManager.Instance.AdsBooker, () => RefreshView());
        (_minigameTriggerView, _minigameView) = (new(cat), new(cat));
        // The order is the priority. The empty view comes first, so hiding the bubble beats
        // everything, and an ad beats both mini-game views.
        _priorities = [_invisibleView, _adsView, _minigameTriggerView, _minigameView];
        _currentView = _invisibleView;
    }

    public bool IsAdsIndicatorVisible => _currentView == _adsView;

    public void SetVisible(bool visible)
    {
        _invisibleView.IsActive = !visible;
        RefreshView();
    }

    public void SetMinigameTrigger(BubblePopup.Options options, Action enable)
    {
        _minigameTriggerView.SetOpened(options, enable);
        RefreshView();
    }

    public void StartMinigame(IMinigameScenario scenario)
    {
        _minigameTriggerView.SetHidden();
        _minigameView.SetActive(scenario);
        RefreshView();
    }

    public void StopMinigame(bool success)
    {
        _minigameTriggerView.SetHidden();
        _minigameView.SetHidden();
        // The reaction runs only if the view changes. If the bubble is hidden at this moment, the
        // empty view stays current and the transition is dropped.
        RefreshView(() => _minigameView.Transition(success));
    }

    /// <summary>Offers an ad if one can be shown. Called in every frame.</summary>
    public void TrySetAdvertisement()
    {
        _adsView.TryToActivate();
        RefreshView();
    }

    private void RefreshView(Func<Task>? transition = null)
    {
        var next = FindFirstActive();
        // This runs in every frame through TrySetAdvertisement, so an unchanged view must not be
        // queued again.
        if (next != _currentView) Swap(next, transition);
    }

    private ICatIndicatorView FindFirstActive()
    {
        foreach (var view in _priorities)
            if (view.IsActive) return view;
        // With nothing to show, the empty view is used even though its IsActive is false.
        return _invisibleView;
    }

    private void Swap(ICatIndicatorView next, Func<Task>? transition)
    {
        // The queued task may run after _currentView has changed again, so it needs its own copy
        // of the view it must hide.
        var previous = _currentView;
        _currentView = next;
        _execQueue.AppendTask(() => previous.Replace(next, transition)).HandleErrors();
    }
}
