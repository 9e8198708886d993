using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>A toggle for each ability of the team. At most one is on: the next click on a tile uses it.</summary>
public sealed class AbilitiesView : UiPanel<ThHudPopup>
{
    /// <summary>The distance of a tooltip from the toggles, with room for their badges and for the larger, selected toggle.</summary>
    private const int OverBadges = 40;

    [SceneField] private ThAbilityView _template = null!;
    [SceneField] private float _increaseSelect = 1.2f;
    [SceneField] private float _animationDuration = 0.5f;

    private TreasureHuntingGame _manager = null!;
    private List<ThAbilityView> _abilitiesItems = [];
    private ThAbilityView? _selected;
    private bool _isDirty;

    public void Setup()
    {
        _manager = GameManager.Instance.TreasureHuntingGame;
        (_selected, _isDirty) = (null, false);
        _abilitiesItems = Transform.SetupItems(_manager.Abilities.SkillsAbilities, _template);
    }

    public void HandleToggle(UiSelectable toggle)
    {
        // The second half of a double click doesn't deselect the ability. It only shows the tooltip again, which every press closes.
        if (!World.Pointers.Current.IsSecondTap)
            foreach (var view in _abilitiesItems) view.Toggle.IsOn = view.Toggle == toggle && !toggle.IsOn;
        _isDirty = true;
    }

    public override void OnFrameUpdate()
    {
        if (_selected is not null && !(_manager.Abilities.IsAbilitySelected && _selected.Toggle.IsOn))
        {
            if (_selected.Deselect(_animationDuration)) _abilitiesItems.Remove(_selected);
            _selected = null;
        }
        if (!_isDirty) return;
        _isDirty = false;
        Select(_abilitiesItems.Find(static view => view.Toggle.IsOn));
    }

    private void Select(ThAbilityView? view)
    {
        _selected = view;
        if (view is not null)
        {
            view.Select(_increaseSelect, _animationDuration);
            var howToUse = TextParams.Format(view.Ability.UseTileHighlight ? "th.ability.click.marked" : "th.ability.click.any");
            // The tooltip may cover the very tile that it asks for, so it lets clicks through.
            var tooltip = new TooltipContent().SetWidth(TooltipContent.Width700).KeepClear(Object).SetOffset(OverBadges).PressThrough();
            HudPanel.ShowTooltip(tooltip.SetHeader(howToUse).AddMessage(view.Ability.Description));
        }
        _manager.SelectAbility(view?.Ability);
    }
}
