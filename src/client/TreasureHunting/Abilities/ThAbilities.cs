using Game.Managers;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>The abilities of the team, and the one that the next click on a tile will use.</summary>
public sealed class ThAbilities
{
    /// <summary>The ability classes by name, which is also the name of their ability type.</summary>
    private static readonly Dictionary<string, Type> _classes = typeof(Ability).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(Ability)) && !type.IsAbstract)
        .ToDictionary(type => type.Name);

    private readonly List<Ability> _skillsAbilities = [];
    private Ability? _selected;

    public IReadOnlyList<Ability> SkillsAbilities => _skillsAbilities;
    public bool IsAbilitySelected => _selected is not null;

    public static Ability CreateAbility(IThAbility content)
    {
        // Dungeons use the effects of hunts, too.
        var effects = GameManager.GameSettings.ThSettings.AbilityEffects;
        var tileEffect = effects.FirstOrDefault(entry => entry.Type == content.ThAbilityType)?.Template;
        return (Ability)Activator.CreateInstance(_classes[content.ThAbilityType.ToString()], content, tileEffect)!;
    }

    public void Reset(ThDataProvider dataProvider)
    {
        _selected = null;
        _skillsAbilities.Clear();
        _skillsAbilities.AddRange(dataProvider.CatSkills.Where(skill => skill.IsThAbility).Select(CreateAbility));
    }

    /// <param name="ability">Null deselects the current one.</param>
    public void Activate(Ability? ability)
    {
        if (ability == _selected) return;
        _selected?.Deactivate();
        _selected = ability;
        _selected?.Activate();
    }

    public void Use(Tile tile)
    {
        if (_selected is not { } ability || !ability.Use(tile)) return;
        if (ability.Attempts == 0) _skillsAbilities.Remove(ability);
        Activate(null);
    }
}
