/*
 * Contains the two commands that change a town's cats at the player's request. Each carries only
 * serialized ids and design data, and looks up the live objects in the game area when it runs.
 * Summon validates everything in Check and keeps the house it found for Execute, which then pays,
 * rewards and adds the cat. ChangeName has no Check of its own, so its lookup can fail in Execute.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

public sealed partial class Cat
{
    /// <summary>Pays for a cat, and adds it to the town and to a house.</summary>
    [ProtoContract(205)]
    [ProtoInclude(150)]
    public class Summon : Command
    {
        /// <summary>
        /// Set by Check and read by Execute. Not serialized, since the building's id is enough to
        /// find it again.
        /// </summary>
        private Building _catHouse;

        public Summon()
        {
        }

        public Summon(CatData data, Building catHouse) => (_data, _buildingUnitId) = (data, catHouse.Id);

        [ProtoMember(1)] private CatData? _data;
        [ProtoMember(2)] private long _buildingUnitId;

        public Cat Cat { get; private set; }

        /// <summary>The items that the player got for summoning the cat.</summary>
        public ItemArray Reward { get; private set; }

        /// <summary>
        /// Throws with a specific message for each obstacle and never returns false. Nothing is
        /// paid or added here.
        /// </summary>
        protected override bool Check()
        {
            if (_data is null) throw new InvalidOperationException("Invalid cat data.");
            if (GameArea.IsCatSummoned(_data)) throw new InvalidOperationException($"Cat ({_data.Name}) already summoned.");

            var result = new RequirementResult();
            // The price is checked together with the requirements. The result then selects the
            // message: failed requirements first, then the result's own error text if CanPurchase
            // is set, otherwise a lack of resources.
            if (!GameArea.CheckRequirements(_data.Requirements, new ItemArray(_data.Purchase), result))
                throw new InvalidOperationException(
                    !result.IsRequirementsSuccess ? $"Requirements don't met for cat ({_data.Name})"
                    : result.CanPurchase ? $"{result.GetErrorText()} Cat ({_data.Name})"
                    : $"Not enough resources for cat ({_data.Name})");

            _catHouse = GameArea.Buildings.GetBuilding(_buildingUnitId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Invalid building id ({_buildingUnitId}) for cat ({_data.Name})");
            // Any building id can arrive here, so the building must also prove to be a cat house.
            var house = _catHouse.GetSpecialization<SpecializationCatHouse>()
                ?? throw new InvalidOperationException($"Invalid house building ({_catHouse.Item.Name}) for cat ({_data.Name})");
            return house.HasFreeSpace ? true : throw new InvalidOperationException(
                $"Cat house ({_catHouse.Item.Name}) doesn't have free space for cat ({_data.Name})");
        }

        protected override void Execute()
        {
            // Generated before the payment and before the cat joins, so it is based on the town as
            // it was until then.
            var reward = _data!.PurchaseReward.Generate(GameArea, RewardType.Daily);
            GameArea.Inventory.RemoveItem(_data.Purchase, ItemSourceType.SummonCat, _data.Name);
            Reward = GameArea.Inventory.AddItems(reward, ItemSourceType.SummonCat, _data.Name);
            Cat = GameArea.Cats.AddCat(_data, _catHouse);
            // Comes after AddCat, so that the new cat is already in the list when the town's
            // bonuses are calculated.
            GameArea.CalculateBonuses();
        }
    }

    /// <summary>Gives a cat a name that the player has chosen.</summary>
    [ProtoContract(214)]
    [ProtoInclude(151)]
    public class ChangeName : Command
    {
        public ChangeName()
        {
        }

        public ChangeName(Cat cat, string name) => (_unitId, _name) = (cat.Id, name);

        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private string? _name;

        public Cat Cat { get; private set; }

        protected override void Execute()
        {
            Cat = GameArea.Cats.GetCat(_unitId) ?? throw new InvalidOperationException($"Invalid cat id ({_unitId})");
            // The name is stored as it comes, without a check of length or content. Null leaves
            // the cat without a name of its own.
            Cat.Name = _name;
        }
    }
}
