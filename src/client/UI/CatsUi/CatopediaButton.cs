using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Shared.GameArea.Items;

namespace Game.UI.CatsUi;

/// <summary>The HUD's button for the Catopedia. Its badge says that a cat can be fed.</summary>
public sealed class CatopediaButton : FeatureButton
{
    [SceneField] private NotificationView _counter = null!;

    private bool _isStale = true;

    protected override Task OpenScreen() => CatopediaPopup.TryOpen(force: true);

    protected override void OnStarted()
    {
        _counter.SetGreenWarning();
        var inventory = GameManager.GameArea.Inventory;
        Listen(() => inventory.ItemAdded += HandleItemChanged, () => inventory.ItemAdded -= HandleItemChanged);
        Listen(() => inventory.ItemRemoved += HandleItemChanged, () => inventory.ItemRemoved -= HandleItemChanged);
    }

    // Updates the badge here and not in the handler: when the player feeds a cat, the handler runs before the cat's level has changed.
    protected override void OnFrame(float seconds)
    {
        if (_isStale) _counter.SetVisible(GameManager.GameArea.Cats.Any(cat => cat.Level.CanFeed()));
        _isStale = false;
    }

    private void HandleItemChanged(ItemAmount item, ItemSource source) => _isStale = true;
}
