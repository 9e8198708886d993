/*
 * Fills the right side of the card, and switches its parts on or off to suit the cat. An
 * adventurer shows its energy and has its skill described inside the skill view, while other
 * classes get a separate description with the city bonus in it. CatViewPopup calls Setup again
 * after a feeding, which can bring the cat to its last level.
 */
using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>The right panel of a cat's card: the cat's level, skill and energy, and the price of its next level.</summary>
public sealed class RightPanelView : UiComponent
{
    [SceneField] private Image _levelImage = null!;
    [SceneField] private Label _levelLabel = null!;
    [SceneField] private LText _levelTitle = null!;
    [SceneField] private ImageTitleDescView _skillView = null!;
    [SceneField] private LText _skillDescription = null!;
    [SceneField] private CardEnergyView _energyView = null!;
    [SceneField] private FeedView _feedView = null!;

    /// <summary>Replaces the feed panel for a cat at its last level.</summary>
    [SceneField] private SceneObject _fullyGrown = null!;

    public void Setup(CatStatus.Content? content)
    {
        if (content?.Cat is not { } cat) return;
        _levelImage.Show(content.UiRaritySettings.LevelBackgroundIcon);
        _levelLabel.Text = cat.Level.Value.ToPlainText();
        _levelTitle.SetTextReplacement("level", cat.Level.Value);

        var isAdventurer = cat.Data.ClassModel.Type == CatClassType.Adventurer;
        // Only the first unlocked skill is shown. A cat without one hides both skill parts.
        var skill = cat.Skills.GetUnlockedSkills().FirstOrDefault()?.Model;
        _skillView.Object.SetActive(skill is not null);
        _skillDescription.Object.SetActive(skill is not null && !isAdventurer);
        if (skill is not null)
        {
            // TextId.None makes the view hide its own description, as _skillDescription shows the
            // text for the other classes.
            _skillView.Setup(skill.Icon.Load(), skill.TitleID, isAdventurer ? skill.DescriptionID : TextId.None);
            _skillDescription.SetTextParams(TextParams.Format(skill.DescriptionID, "0", cat.Level.GetCityBonus()));
        }

        _energyView.Object.SetActive(isAdventurer);
        if (isAdventurer) _energyView.Setup(content);

        _fullyGrown.SetActive(cat.Level.IsMaxLevelReached);
        _feedView.Object.SetActive(!cat.Level.IsMaxLevelReached);
        // This is read after the switch above, so a fully grown cat skips the feed view.
        if (_feedView.IsShown) _feedView.Setup(content);
    }
}
