/*
 * Fills the left side of the card from a summoned cat, which CatViewPopup repeats when it shows
 * another cat or the level changes.
 */
using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>Who a cat is: its name and story, its race and its class.</summary>
public sealed class LeftPanelView : UiComponent
{
    [SceneField] private CatView _card = null!;
    [SceneField] private LText _story = null!;
    [SceneField] private ImageTitleDescView _raceView = null!;
    [SceneField] private ImageTitleDescView _classView = null!;

    public void Setup(CatStatus.Content? content)
    {
        if (content?.Cat is not { Data: var model } cat) return;
        _card.Setup(content);
        // The city bonus takes the place of "0" in the story. It comes from the level, so the text
        // must be set again after a level-up.
        _story.SetTextParams(TextParams.Format(model.DescriptionID, "0", cat.Level.GetCityBonus()));
        _raceView.Setup(model.Race.Icon.Load(), model.Race.TitleID, model.Race.DescriptionID);
        _classView.Setup(model.ClassModel.Icon.Load(), model.ClassModel.TitleId, model.ClassModel.DescriptionId);
    }
}
