namespace Game.TreasureHunting.Abilities;

/// <summary>The abilities of the team, and the one that the next click on a tile will use.</summary>
public sealed class ThAbilities
{
    private readonly List<Ability> _skillsAbilities = [];
    private Ability? _selected;

    public IReadOnlyList<Ability> SkillsAbilities => _skillsAbilities;
    public bool IsAbilitySelected => _selected is not null;

    /// <param name="ability">None deselects.</param>
    public void Activate(Ability? ability) => _selected = ability;
}
