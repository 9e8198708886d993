/*
 * Carries a building from one level to the next with two commands: one pays and starts the timer,
 * the other ends completed work and grants the reward. Both are nested in BuildingState because
 * they call its private ChangeState, StartConstruction and ChangeUpgrade. A command stores only
 * the unit id; Check resolves it to the building that Execute uses, so Check has to run first.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.Buildings;

public sealed partial class BuildingState
{
    /// <summary>Pays for the next level of a building, and starts the upgrade.</summary>
    [ProtoContract(182)]
    [ProtoInclude(203)]
    public class Upgrade : Command, IBuildingStateChange
    {
        public Upgrade()
        {
        }

        public Upgrade(Building building) => _unitId = building.Id;

        [ProtoMember(1)] private long _unitId;

        public Building Building { get; private set; }

        /// <summary>
        /// An unknown id throws, whereas an upgrade that can't be bought now just returns false.
        /// </summary>
        protected override bool Check()
        {
            Building = GameArea.Buildings.GetBuilding(_unitId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Cannot find building for id ({_unitId})");
            var result = Building.CanUpgradeBuilding();
            if (!result.IsSuccess) BuildingsLogger.Debug($"Upgrade ({Building.Item.Name}) failed. ({result})");
            return result.IsSuccess;
        }

        protected override void Execute()
        {
            var (state, name) = (Building.State, Building.Item.Name);
            // Paying comes before the state changes, so a failed purchase leaves the state
            // untouched.
            if (!GameArea.TryPurchase(state.NextUpgrade!.Price, ItemSourceType.BuildingUpgrade, name))
                throw new InvalidOperationException($"Upgrade ({name}) failed. Remove items failed.");
            // StartConstruction keeps this flag and, for a duration above 0, adds its own: 0
            // becomes 2, then 3. The timer later adds 4, which gives 7.
            state.ChangeState(state._state | State.UnderUpgrade);
            state.StartConstruction(state.NextUpgradeDuration);
        }
    }

    /// <summary>Finishes a building whose construction or upgrade is done, and collects the reward.</summary>
    [ProtoContract(183)]
    [ProtoInclude(204)]
    public class Finish : Command, IBuildingStateChange
    {
        public Finish()
        {
        }

        public Finish(Building building) => _unitId = building.Id;

        [ProtoMember(1)] private long _unitId;

        public Building Building { get; private set; }
        public ItemArray? Reward { get; private set; }

        protected override bool Check()
        {
            Building = GameArea.Buildings.GetBuilding(_unitId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Wrong building id ({_unitId})");
            if (!Building.State.IsConstructionCompleted) BuildingsLogger.Debug($"({Building.Item.Name}) construction is not completed");
            return Building.State.IsConstructionCompleted;
        }

        protected override void Execute()
        {
            var state = Building.State;

            // Newer design data may not contain the level that the building was upgraded to. The building then keeps its current level.
            var reached = (state.IsUnderUpgrade ? state.NextUpgrade : null) ?? state.CurrentUpgrade;
            Reward = reached.Reward?.Generate(GameArea, RewardType.Daily);
            // Must precede ChangeState(State.None), which clears the flag tested here. It also
            // replaces Metrics, so the steps below see the new level's numbers.
            if (state.IsUnderUpgrade) state.ChangeUpgrade(reached);
            if (Reward is not null) Reward = GameArea.Inventory.AddItems(Reward, ItemSourceType.ConstructionFinished, Building.Item.Name);
            state.ChangeState(State.None);
            Building.Specialization?.HandleUpgradeCompleted();
            // A healing tent has no specialization, so the call above does nothing for it and the
            // bonuses are recalculated here.
            if (Building.Item.ItemCategory == ItemCategory.HealingTent) GameArea.CalculateBonuses();
        }
    }
}
