/*
 * Fills one row of the museum's list and opens its collection on a click. Setup stores the
 * collection, shows its count, checks its requirements and picks the badge from the result.
 * OnClick relies on the stored collection, so Setup has to run first.
 */
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Collections;
using Shared.Requirements;

namespace Game.UI.CatsUi;

/// <summary>One collection in the museum's list, with its progress and a badge for news.</summary>
public sealed class CollectionsItem : UiPanel<Popup>
{
    [SceneField] private LText _collectionName = null!;
    [SceneField] private Label _collectionCount = null!;
    [SceneField] private Slider _progress = null!;
    [SceneField] private Image _collectionIcon = null!;
    [SceneField] private UiNotificationCounter _notification = null!;
    [SceneField] private SceneObject _completeEffect = null!;
    [SceneField] private LText _unlockLabel = null!;
    [SceneField] private SceneObject _goButton = null!;

    private Collection _collection = null!;

    public void Setup(Collection collection, MuseumObject museum)
    {
        _collection = collection;
        var data = collection.Data;
        // A rewarded collection counts as full, even if fewer cats are unlocked: with 5 of 6
        // unlocked, it still shows 6/6.
        var found = collection.IsRewarded ? data.Items.Count : collection.UnlockedCount;
        _completeEffect.SetActive(collection.IsRewarded);
        _collectionName.ChangeTextId(data.TitleId);
        _collectionIcon.Show(data.Icon);
        _collectionCount.Text = $"{found}/{data.Items.Count}";
        _progress.Max = data.Items.Count;
        _progress.Value = found;

        var result = new RequirementResult();
        // The check also fills result, which supplies the reason shown on a locked row.
        var isUnlocked = GameManager.GameArea.CheckRequirements(data.Requirements, null, result);
        _goButton.SetActive(isUnlocked);
        _unlockLabel.Object.SetActive(!isUnlocked);
        if (!isUnlocked) _unlockLabel.SetTextParams(result.GetErrorText());

        var isNew = !museum.IsCollectionShown(collection) || museum.IsCollectionChanged(collection);
        // News comes before the upgrade badge, which stands for a reward to collect or a cat to
        // summon. A locked row passes false below, whatever its news.
        if (isUnlocked && isNew) _notification.ShowActiveWarning();
        else _notification.ShowUpgradeNotification(isUnlocked && (collection.CanBeRewarded || museum.IsAnyCatCanBeSummoned(collection)));
    }

    public Task OnClick()
    {
        // The close below isn't awaited, so this check keeps a second click from opening the
        // collection again.
        if (Popup.IsClosing) return Task.CompletedTask;
        Popup.SimpleClose();
        _notification.Hide();
        return MuseumCollectionPopup.TryOpen(_collection, force: true);
    }
}
