/*
 * Copies the icon and the two text ids from a collection's data into the poster and labels, and
 * keeps no reference to the collection, so another collection needs another call of Setup.
 */
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Collections;

namespace Game.UI.CatsUi;

/// <summary>A collection's poster, name and description.</summary>
public sealed class CollectionDescription : UiPanel<Popup>
{
    [SceneField] private Image _poster = null!;
    [SceneField] private LText _collectionName = null!;
    [SceneField] private LText _about = null!;

    public void Setup(Collection collection)
    {
        _poster.Show(collection.Data.Icon);
        _collectionName.ChangeTextId(collection.Data.TitleId);
        _about.ChangeTextId(collection.Data.DescriptionId);
    }
}
