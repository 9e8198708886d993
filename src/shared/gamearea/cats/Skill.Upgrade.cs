/*
 * Raises one skill of a cat by a level, as a command that carries the cat's id and the skill's
 * design data. Execute looks both up in the town, checks requirements and price, then makes the
 * purchase and moves the skill to its next level. A failed lookup or check throws before anything
 * is paid.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

public sealed partial class Skill
{
    /// <summary>Raises a skill of a cat to the next level.</summary>
    [ProtoContract(175)]
    [ProtoInclude(153)]
    public class Upgrade : Command
    {
        public Upgrade()
        {
        }

        public Upgrade(Skill skill) => (_unitId, _skillData) = (skill.Cat.Id, skill.Model);

        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private CatSkillData? _skillData;

        public Cat Cat { get; private set; }
        public Skill Skill { get; private set; }
        public ItemArray? Reward { get; private set; }

        protected override void Execute()
        {
            if (_skillData is null) throw new InvalidOperationException("Invalid cat skill data.");
            Cat = GameArea.Cats.GetCat(_unitId) ?? throw new InvalidOperationException($"Failed to get cat form id ({_unitId})");
            // GetSkill only searches mastered skills, so one that is still locked ends here too.
            Skill = Cat.Skills.GetSkill(_skillData)
                ?? throw new InvalidOperationException($"Failed to get cat ({Cat.Data.Name}) skill ({_skillData.Name})");
            var result = Skill.CheckUpgradeRequirements();
            if (!result.IsSuccess) throw new InvalidOperationException(Explain(result));

            var next = Skill._level.Next!;
            // The reward comes from the level being reached, not the current one, and may be null.
            Reward = next.Reward?.Generate(GameArea, RewardType.Daily);
            GameArea.TryPurchase(
                result.Price, Reward, ItemSourceType.UpgradeCatSkill, $"Cat_({Cat.Data.Name})|Skill_({_skillData.Name})");
            Skill._level = next;
        }

        /// <summary>
        /// Names the first cause that applies: an unmet requirement, then another error if the
        /// price is affordable, otherwise the price itself.
        /// </summary>
        private string Explain(RequirementResult result)
        {
            var skill = $"Cat ({Cat.Data.Name}), Skill level ({Skill.Level})";
            return !result.IsRequirementsSuccess ? $"{skill} requirement error ({result.GetRequirements()[0].Text})"
                : result.CanPurchase ? $"{skill} ({result.GetErrorText()})"
                : $"{skill} not enough resources ({result.Price})";
        }
    }
}
