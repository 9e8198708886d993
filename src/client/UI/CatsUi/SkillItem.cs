/*
 * Shows the icon of a skill, taken from its status content or its data; a Skill is passed on as
 * its Model, and no Setup touches LevelImage.
 */
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>The icon of a skill.</summary>
public sealed class SkillItem : UiComponent
{
    [SceneField] public Image Image { get; private set; } = null!;
    [SceneField] public Image? LevelImage { get; private set; }

    public void Setup(CatSkillStatus.Content content) => Image.Show(content.Sprite);
    public void Setup(Skill skill) => Setup(skill.Model);
    public void Setup(CatSkillData skillData) => Image.Show(skillData.Icon);
}
