using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>All skills of a cat, including those that it hasn't mastered yet.</summary>
[ProtoContract(126)]
public sealed class Skills
{
    public Skills()
    {
    }

    public Skills(Cat cat)
    {
        _unitRef = cat;
        Initialize();
    }

    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private List<Skill> _skills = [];

    public IReadOnlyList<Skill> GetSkills() => _skills;
    public IEnumerable<Skill> GetUnlockedSkills() => _skills.Where(skill => skill.IsUnlocked);

    /// <summary>Returns a skill. Null if the cat hasn't mastered it.</summary>
    public Skill? GetSkill(CatSkillData? skillModel) =>
        skillModel is null ? null : GetUnlockedSkills().FirstOrDefault(skill => skill.Model == skillModel);

    public int GetMaxSkillLevel() => GetUnlockedSkills().Select(skill => skill.Level).DefaultIfEmpty().Max();

    /// <summary>Always false, because players can't raise skills in this version of the game.</summary>
    public bool HasUpgradableSkill() => false;

    /// <returns>The skills that the cat has just mastered.</returns>
    internal IReadOnlyList<Skill> TryUnlock() => _skills.FindAll(skill => skill.TryUnlock());

    /// <summary>Adds skills that are new in the design data, and removes those that aren't in it any more.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        var cat = _unitRef.Unit;
        if (cat.Data is null) return;       // The cat is about to be removed.
        var infos = cat.Data.SkillInfos;
        _skills.RemoveAll(skill => !infos.Any(info => info.Model == skill.Model));
        foreach (var info in infos)
        {
            if (_skills.Find(skill => skill.Model == info.Model) is { } known) known.Restore(info);
            else _skills.Add(new(cat, info));
        }
        TryUnlock();
    }
}
