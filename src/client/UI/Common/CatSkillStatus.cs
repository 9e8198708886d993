/*
 * Shows a skill's icon, whose material and shadow both depend on whether the skill is unlocked.
 */
using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

/// <summary>The icon of a skill, grey until the cat has unlocked it.</summary>
public sealed class CatSkillStatus : UiComponent, IContentSetup<CatSkillStatus.Content>, IIndexSetup
{
    [SceneField] private Image _skillImage = null!;
    [SceneField] private Image _skillShadow = null!;

    public void Setup(Content content)
    {
        _skillImage.Show(content.Sprite);
        _skillImage.Material = content.GetGrayMaterial();
        _skillShadow.Enabled = content.IsUnlocked;
    }

    public void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{index}";

    /// <summary>
    /// The properties read the skill anew at each access, so they follow an unlock, but the view
    /// only changes with the next Setup.
    /// </summary>
    public sealed record Content(Skill Skill, Cat Cat)
    {
        public Sprite? Sprite => Skill.Model.Icon.Load();
        public bool IsUnlocked => Skill.IsUnlocked;

        /// <summary>
        /// The argument asks for grey, hence the negation: a locked skill passes true.
        /// </summary>
        public Material? GetGrayMaterial() => UiSettings.GetGrayscaleMaterial(!IsUnlocked);
    }
}
