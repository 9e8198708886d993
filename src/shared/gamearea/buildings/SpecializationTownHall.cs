/*
 * Turns each new day into one premium-currency reward that the player has to collect.
 * HandleDayChanged raises a flag on the specialization; the nested command's Check finds the town
 * hall and reads that flag, and its Execute pays out and clears it. Check also fills the two
 * private fields that Execute uses, so Execute can't run without it.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

/// <summary>Gives a daily reward. One that isn't collected is replaced by the next.</summary>
[ProtoContract(309)]
[ProtoInclude(106)]
public sealed class SpecializationTownHall : Specialization
{
    public SpecializationTownHall()
    {
    }

    public SpecializationTownHall(Building building) : base(building)
    {
    }

    [ProtoMember(1)] public bool HasReward { get; private set; }

    /// <summary>
    /// Sets a flag and doesn't count, so three days without collecting still leave a single reward.
    /// </summary>
    internal override void HandleDayChanged() => HasReward = true;

    [ProtoDeserialized]
    protected override void Initialize() => base.Initialize();

    /// <summary>Collects the daily reward.</summary>
    [ProtoContract(310)]
    [ProtoInclude(235)]
    public class CollectDailyReward : Command
    {
        private Building _building;
        private SpecializationTownHall _specialization;

        public IReadOnlyItemArray Reward { get; private set; }

        /// <summary>
        /// A missing or ruined town hall throws, whereas a reward that is already collected only
        /// returns false.
        /// </summary>
        protected override bool Check()
        {
            _building = GameArea.Buildings.TownHall ?? throw new InvalidOperationException("TownHall is missed.");
            if (_building.State.IsRuins) throw new InvalidOperationException("TownHall is ruins.");
            _specialization = _building.GetSpecialization<SpecializationTownHall>()
                ?? throw new InvalidOperationException("Specialization TownHall is missed");
            return _specialization.HasReward;
        }

        protected override void Execute()
        {
            var (inventory, premium) = (GameArea.Inventory, GameArea.Config.PremiumItem);
            var daily = new ItemAmount(premium, _building.State.Metrics.DailyPremiumReward);
            inventory.AddItem(daily, ItemSourceType.DailyReward, _building.Item.Name);

            // Only one mayor counts: the last one with a bonus.
            var bonus = new ItemAmount(premium, GameArea.Cats.GetCats(ProfessionType.Mayor)
                .Select(cat => cat.Level.GetCityBonus()).LastOrDefault(amount => amount != 0));
            // If no mayor has a bonus, LastOrDefault yields 0, and that amount is still passed on
            // here.
            inventory.AddItem(bonus, ItemSourceType.DailyReward, "Cats bonus");

            _specialization.HasReward = false;
            // Both amounts are the same premium item, so they are reported as one entry: 10 daily
            // and 3 bonus give 13.
            Reward = new ItemArray(daily.Add(bonus.Amount));
        }
    }
}
