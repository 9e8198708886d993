using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Requirements;
using Shared.TreasureHunting.Models;

namespace Shared.GameArea.Cats;

/// <summary>A skill of a cat. The cat first has to master it, and can then reach higher levels.</summary>
[ProtoContract(125)]
public sealed partial class Skill : IThAbility
{
    public Skill()
    {
    }

    public Skill(Cat cat, SkillInfo info)
    {
        _unitRef = cat;
        _info = info;
        _level = cat.Data.Rarity.StartSkillLevel;
    }

    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private SkillInfo _info;
    [ProtoMember(3)] private CatSkillLevelData _level;

    /// <summary>Whether the cat has mastered the skill, which it never loses again.</summary>
    [ProtoMember(4)] public bool IsUnlocked { get; private set; }

    public Cat Cat => _unitRef.Unit;
    public CatSkillData Model => _info.Model;
    public int Level => _level.Level;
    public int BaseLevel => Level;
    public bool HasMaxUpgrade => _level.Next is null;
    public IReadOnlyList<Requirement> UnlockRequirement => [_info.UnlockRequirement];

    /// <summary>The price of the next level in the cat's own tokens. <see cref="ItemAmount.None"/> at the last level.</summary>
    public ItemAmount UpgradeCost => _level.Next is { } next ? new(Cat.Data.Purchase.Item, next.CostAmount) : ItemAmount.None;

    public bool IsThAbility => ThAbilityType != TreasureHuntingAbility.None;
    public TreasureHuntingAbility ThAbilityType => ThAbilityModel?.Type ?? TreasureHuntingAbility.None;
    public TreasureHuntingAbilityModel? ThAbilityModel => Model.GetThAbilityForLevel(Level - 1);
    public SpriteRef ThSpriteRef => Model.Icon;

    public RequirementResult CheckUpgradeRequirements()
    {
        var result = new RequirementResult();
        if (_level.Next is { } next) Check(next.Requirements, new ItemArray(UpgradeCost), result);
        else result.AddMessage(TextParams.Format("Skill max level reached"));
        return result;
    }

    public RequirementResult CheckUnlockRequirements()
    {
        var result = new RequirementResult();
        Check(UnlockRequirement, null, result);
        return result;
    }

    /// <summary>Replaces the saved requirement if the design data doesn't contain it any more, because it could never be met.</summary>
    internal void Restore(SkillInfo info)
    {
        if (_info.UnlockRequirement is null) _info = info;
    }

    /// <returns>Whether the cat has mastered the skill just now.</returns>
    internal bool TryUnlock() => !IsUnlocked && (IsUnlocked = Check(UnlockRequirement, null, null));

    /// <summary>Checks the requirements for this cat, not for the best cat in town.</summary>
    private bool Check(IEnumerable<Requirement>? requirements, IReadOnlyItemArray? price, RequirementResult? result) =>
        Cat.GameArea.CheckRequirements(requirements, price, result, new() { Cat = Cat });
}
