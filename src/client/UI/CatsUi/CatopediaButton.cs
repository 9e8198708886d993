using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.CatsUi;

/// <summary>The HUD's way into the Catopedia. Its badge says that some cat can be fed, or waits in its box with a bed made.</summary>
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

    // Not in the handler: a meal is paid for before the cat has grown.
    protected override void OnFrame(float seconds)
    {
        if (_isStale) _counter.SetVisible(HasNews(GameManager.GameArea));
        _isStale = false;
    }

    private static bool HasNews(GameAreaState area) =>
        area.Cats.Any(cat => cat.Level.CanFeed()) || area.Config.Cats.Any(model => area.CatCanBeSummoned(model) && model.HasFreeBed());

    private void HandleItemChanged(ItemAmount item, ItemSource source) => _isStale = true;
}
