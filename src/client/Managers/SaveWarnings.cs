using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.Assets;

namespace Game.Managers;

/// <summary>Tells the player, once, that the town can't be saved or that a saved one was lost.</summary>
public sealed class SaveWarnings(World world) : ManagerBase
{
    /// <summary>
    /// The preference that marks a lost town. It stays until the player has read the message, which therefore returns at each start.
    /// </summary>
    public const string TownLostKey = "IsTownLost";

    private bool _hasToldOfDisk;

    protected override void OnInitialize()
    {
        if (world.Preferences.Has(TownLostKey))
            Tell("ui.save.lost.header", "ui.save.lost.text", () => world.Preferences.Delete(TownLostKey));
    }

    protected override void OnFrameUpdate()
    {
        if (_hasToldOfDisk || !world.Preferences.IsWriteFailing) return;
        _hasToldOfDisk = true;
        Tell("ui.save.failed.header", "ui.save.failed.text", null);
    }

    private void Tell(string title, string text, Action? whenRead) => MessageBox.Instantiate(world,
        new(TextId.Parse(title), TextId.Parse(text), IsModal: true,
            new MessageBox.MessageBoxButton(TextId.Parse("ui.save.button"), whenRead)));
}
