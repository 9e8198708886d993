/*
 * Switches between two badges that share one label, or hides everything. Redraw pulls the numbers
 * from two delegates, while the other methods are told what to show; all of them end in Show.
 * Nothing here watches for changes, so the owner must call Redraw when a count may have changed.
 */
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>A badge with the number of completed entries or, if there are none, of active ones.</summary>
public sealed class UiNotificationCounter : UiComponent
{
    public delegate int GetCount();

    [SceneField] private SceneObject _activeCounter = null!;
    [SceneField] private SceneObject _completedCounter = null!;
    [SceneField] private Label _count = null!;

    public event GetCount? GetActiveCount = GetDefault;
    public event GetCount? GetCompleteCount = GetDefault;

    /// <summary>
    /// Assigns instead of subscribing, so handlers added earlier are dropped.
    /// </summary>
    public void Initialize(GetCount getActiveCount, GetCount getCompletedCount) =>
        (GetActiveCount, GetCompleteCount) = (getActiveCount, getCompletedCount);

    public void Redraw()
    {
        // A missing delegate counts as 0. With 2 completed and 5 active the badge shows 2, with 0
        // and 5 it shows 5, and with 0 and 0 it hides.
        var (active, completed) = (GetActiveCount?.Invoke() ?? 0, GetCompleteCount?.Invoke() ?? 0);
        if (completed > 0) SetCompleteCount(completed);
        else SetActiveCount(active);
    }

    public void SetCompleteCount(int count) => SetCount(_completedCounter, count);
    public void SetActiveCount(int count) => SetCount(_activeCounter, count);
    public void Hide() => Show(null);

    public void ShowUpgradeNotification(bool show) => Show(show ? _completedCounter : null);

    /// <summary>Shows the badge without changing its text.</summary>
    public void ShowCompleteWarning() => Show(_completedCounter);

    public void ShowActiveWarning()
    {
        Show(_activeCounter);
        // The mark stays in the shared label until a positive count overwrites it.
        _count.Text = "!";
    }

    private static int GetDefault() => 0;

    private void SetCount(SceneObject badge, int count)
    {
        // Zero or less hides the badge and leaves the old text.
        Show(count > 0 ? badge : null);
        if (count > 0) _count.Text = $"{count}";
    }

    private void Show(SceneObject? badge)
    {
        // A null badge matches neither object, so both go off along with the label and the whole
        // component.
        _activeCounter.SetActive(badge == _activeCounter);
        _completedCounter.SetActive(badge == _completedCounter);
        _count.Object.SetActive(badge is not null);
        Object.SetActive(badge is not null);
    }
}
