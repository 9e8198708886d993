/*
 * Shows a cat's details, each part being optional in the scene. Setup keeps the content, decides
 * which parts are visible and fills them if the cat is summoned. From then on OnFrame passes the
 * current energy to the energy view, without another Setup.
 */
using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

/// <summary>A cat's face with as much of its level, name, rarity, energy and abilities as the screen wants.</summary>
public sealed class CatView : UiComponent, IContentSetup<CatStatus.Content>, IIndexSetup
{
    private const string UnknownName = "???";
    private const float EnergyChangeTime = 0.5f;

    [SceneField] private bool _isLevelVisible = true;
    [SceneField] private bool _isNameVisible = true;
    [SceneField] private bool _isEnergyVisible = true;
    [SceneField] private bool _isSkillVisible = true;
    [SceneField] private bool _isRarityVisible = true;

    [SceneField] private Image? _tokenImage;
    [SceneField] private Image? _catImage;
    [SceneField] private Image? _levelImage;
    [SceneField] private Label? _levelLabel;
    [SceneField] private LText? _nameLabel;
    [SceneField] private LText? _rarityLabel;
    [SceneField] private EnergyView? _energyView;
    [SceneField] private ItemsScrollView? _abilities;

    public CatStatus.Content? Content { get; private set; }

    public void Setup(CatStatus.Content? content)
    {
        // Null changes nothing: the previous cat stays on show and its energy goes on being
        // updated.
        if (content is null) return;
        Content = content;
        var look = content.UiRaritySettings;
        _tokenImage?.Show(look.CatBackgroundIcon);
        _catImage?.Show(content.Model?.Icon ?? default);

        // Apart from the name, the parts switched here need both their scene flag and a summoned
        // cat.
        _levelImage?.Object.SetActive(_isLevelVisible && content.IsSummoned);
        _nameLabel?.Object.SetActive(_isNameVisible);
        _rarityLabel?.Object.SetActive(_isRarityVisible && content.IsSummoned);
        SetEnergyVisible(_isEnergyVisible && content.IsSummoned);
        _abilities?.Object.SetActive(_isSkillVisible && content.IsSummoned);

        // The placeholder for an unsummoned cat is plain text and not a text id, so the localised
        // label is disabled and its text written directly.
        _nameLabel?.Enabled = content.IsSummoned;
        if (content.Cat is not { } cat)
        {
            _nameLabel?.Script!.Text = UnknownName;
            return;
        }
        _levelImage?.Show(look.LevelBackgroundIcon);
        _levelLabel?.Text = cat.Level.Value.ToPlainText();
        _nameLabel?.ChangeTextId(cat.Data.TitleID);
        _rarityLabel?.ChangeTextId(cat.Data.Rarity.TitleID);
        _rarityLabel?.SetColor(look.Color);
        // The total is only set here; OnFrame passes on just the current value.
        _energyView?.Setup(new EnergyView.Content().SetEnergy(content.EnergyCurrent, content.EnergyTotal));
        _abilities?.Setup<Skill, CatAbilityStatus>(cat.Skills.GetUnlockedSkills());
    }

    /// <summary>Names the cat's picture, because the tutorial looks for it by name.</summary>
    public void SetupName(string prefix, int index) => _catImage?.Object.Name = $"SelectedCat_{index}";

    /// <summary>
    /// Overrides the scene flag until the next Setup with content, which applies it again.
    /// </summary>
    public void SetEnergyVisible(bool visible) => _energyView?.Object.SetActive(visible);

    // The cat goes on resting while the player looks at it.
    protected override void OnFrame(float seconds)
    {
        // EnergyCurrent reads the cat's energy at each access, so the kept content is never out of
        // date here. Before the first Setup, or without a summoned cat, there is nothing to
        // update.
        if (Content is { IsSummoned: true }) _energyView?.UpdateEnergy(Content.EnergyCurrent, EnergyChangeTime);
    }
}
