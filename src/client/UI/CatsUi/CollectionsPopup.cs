/*
 * Builds one CollectionsItem for each collection of the museum in town, on opening and again after
 * a change in the town.
 */
using Game.Gameboard;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>Lists the museum's collections.</summary>
[Popup(nameof(CollectionsPopup))]
public sealed class CollectionsPopup : Popup
{
    [SceneField] private Column _entries = null!;
    [SceneField] private SceneObject _entryTemplate = null!;

    public static async Task<CollectionsPopup> TryOpen(bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<CollectionsPopup>(UIManager.Layers.Ui, force);
        popup.Open();
        return popup;
    }

    public override void DebugOpen() => Open();

    protected override void OnOpen(bool isReopening)
    {
        var museum = MuseumObject.InTown;
        // Without a museum the list is empty, so the callback doesn't run and its museum! is never
        // evaluated as null.
        _entries.Rect.SetupItems(museum?.Collections ?? [], _entryTemplate,
            (entry, collection) => entry.Get<CollectionsItem>()!.Setup(collection, museum!));
    }

    protected override void OnTownChanged() => OnOpen(isReopening: true);
}
