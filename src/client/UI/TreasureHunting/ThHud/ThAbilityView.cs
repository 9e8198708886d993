/*
 * Shows one ability as a toggle whose scale marks the selection. Setup has to come first, because
 * Refresh and Deselect read the ability that it stores. Selecting and deselecting share one tween,
 * so a new scaling replaces the one that still runs.
 */
using System.Numerics;
using Game.Assets;
using Game.Managers;
using Game.TreasureHunting.Abilities;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>The toggle of one ability, with the uses that are left and the cat that brought it.</summary>
public sealed class ThAbilityView : UiComponent, IContentSetup<Ability>
{
    [SceneField] private Image _abilityImage = null!;
    [SceneField] private Image _catImage = null!;
    [SceneField] private Label _attempts = null!;

    private Tween? _animation;

    public UiSelectable Toggle => field ??= Object.Get<UiSelectable>()!;
    public Ability Ability { get; private set; } = null!;

    public void Setup(Ability content)
    {
        Ability = content;
        // A tween left from the previous ability would go on changing the scale that is reset
        // below.
        _animation?.Kill();
        Transform.LocalScale = Vector3.One;
        (Toggle.IsOn, Toggle.Interactable) = (false, true);
        _abilityImage.Sprite = content.Icon;
        var team = GameManager.Instance.TreasureHuntingGame.DataProvider.Cats;
        // First throws if no cat of the team has unlocked the skill. If several have, the first in
        // the team's order is shown.
        _catImage.Sprite = team.First(cat => cat.Skills.GetUnlockedSkills().Contains(content.Content)).Data.Icon.Load();
        Refresh();
    }

    public void Refresh() => _attempts.Text = $"{Ability.Attempts}";

    public void Select(float scale, float duration) => ScaleTo(scale, duration);

    /// <returns>Whether the ability is used up. If so, its toggle shrinks and then disappears.</returns>
    public bool Deselect(float duration)
    {
        // With 1 use left the toggle stays usable. With 0 it is locked at once, but hidden only
        // when the tween completes.
        var isUsedUp = Ability.Attempts <= 0;
        (Toggle.IsOn, Toggle.Interactable) = (false, !isUsedUp);
        Refresh();
        ScaleTo(1, duration).OnComplete(() => Object.SetActive(!isUsedUp));
        return isUsedUp;
    }

    private Tween ScaleTo(float scale, float duration)
    {
        _animation?.Kill();
        return _animation = Transform.ScaleTo(new(scale), duration).Ease(Ease.OutBack);
    }
}
