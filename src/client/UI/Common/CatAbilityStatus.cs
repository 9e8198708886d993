/*
 * Shows a skill's icon and level, and keeps the skill so that a later click can look up its
 * ability and open a tooltip with the description.
 */
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

/// <summary>The icon of a cat's ability on a treasure hunt. A click explains the ability.</summary>
public sealed class CatAbilityStatus : UiComponent, IContentSetup<Skill>, IIndexSetup
{
    [SceneField] private Image _skillImage = null!;
    [SceneField] private Label? _levelLabel;

    private Skill? _skill;

    public void Setup(Skill content)
    {
        _skill = content;
        _skillImage.Show(content.Model.Icon);
        _levelLabel?.Text = content.Level.ToPlainText();
    }

    public void SetupName(string prefix, int index) { }

    public void ShowTooltip()
    {
        // Does nothing before the first Setup or for a skill without such an ability.
        if (_skill?.ThAbilityModel is not { } ability) return;
        HudPanel.ShowTooltip(new TooltipContent().SetWidth(TooltipContent.Width500).AddMessage(ability.GetDescription(), null));
    }

    /// <summary>
    /// The tooltip belongs to HudPanel, so it doesn't vanish with this icon by itself.
    /// </summary>
    protected override void OnDisabled() => HudPanel.HideTooltips();
}
