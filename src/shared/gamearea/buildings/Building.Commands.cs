/*
 * Adds buildings to the town and moves them, as commands that the player's actions create.
 * Purchase pays with the price of the initial state, Place with one item from the inventory; both
 * then add the building and start its construction. Manipulate changes the position and rotation
 * of a building that already stands. Each command exposes its Building, which is null until
 * Execute has set it.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Shared.GameArea.Buildings;

public sealed partial class Building
{
    /// <summary>Buys a new building and begins to build it.</summary>
    [ProtoContract(179)]
    [ProtoInclude(200)]
    public class Purchase : Command
    {
        public Purchase()
        {
        }

        public Purchase(BuildingItem item, BuildingParams place) => (_item, _params) = (item, place);

        [ProtoMember(1)] private BuildingItem? _item;
        [ProtoMember(2)] private BuildingParams _params;

        public Building Building { get; private set; }

        protected override bool Check()
        {
            if (_item is null) throw new InvalidOperationException("Building item is null.");
            var result = new RequirementResult();
            // The result object is used just for the log text. Unmet requirements make Check
            // return false, whereas a null item throws.
            if (GameArea.CheckRequirements(_item.InitialState.Requirements, _item.InitialState.Price, result)) return true;
            BuildingsLogger.Error(new InvalidOperationException($"Requirements don't meet: ({_item.Name}) => ({result})"));
            return false;
        }

        protected override void Execute()
        {
            // A null price means that nothing is taken. Check has already tested the price, so the
            // return value of RemoveItems isn't looked at.
            if (_item!.InitialState.Price is { } price)
                GameArea.Inventory.RemoveItems(price, ItemSourceType.PurchaseBuilding, _item.Name);
            Building = GameArea.Buildings.AddBuilding(_item, _params);
            Building.State.StartInitialConstruction();
        }
    }

    /// <summary>Takes a building out of the inventory and begins to build it.</summary>
    [ProtoContract(180)]
    [ProtoInclude(201)]
    public class Place : Command, IBuildingStateChange
    {
        public Place()
        {
        }

        public Place(BuildingItem item, BuildingParams place) => (_item, _params) = (item, place);

        [ProtoMember(1)] private BuildingItem? _item;
        [ProtoMember(2)] private BuildingParams _params;

        public Building Building { get; private set; }

        protected override void Execute()
        {
            if (_item is null) throw new InvalidOperationException("Invalid item.");
            // Place doesn't override Check, so the validation happens here. RemoveItem returns
            // false if the player doesn't have the one item, and the exception then comes before a
            // building is added.
            if (!GameArea.Inventory.RemoveItem(new(_item, 1), ItemSourceType.PlaceBuilding, _item.Name))
                throw new InvalidOperationException($"Failed to remove item from inventory ({_item.Name})");
            Building = GameArea.Buildings.AddBuilding(_item, _params);
            Building.State.StartInitialConstruction();
        }
    }

    /// <summary>Moves and turns a building.</summary>
    [ProtoContract(181)]
    [ProtoInclude(202)]
    public class Manipulate : Command
    {
        public Manipulate()
        {
        }

        public Manipulate(Building building, GridPosition position, GridRotation rotation) =>
            (_unitId, _position, _rotation) = (building.Id, position, rotation);

        /// <summary>
        /// The id is serialized instead of the building, and Execute looks it up in the town. An
        /// unknown id throws before anything changes.
        /// </summary>
        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private GridPosition _position;
        [ProtoMember(3)] private GridRotation _rotation;

        public Building Building { get; private set; }
        public bool IsMoved { get; private set; }
        public bool IsRotated { get; private set; }

        protected override void Execute()
        {
            Building = GameArea.Buildings.GetBuilding(_unitId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Wrong building id ({_unitId})");
            // Both flags must be computed before the assignments below, or they would compare the
            // new values with themselves. A building that is turned on the spot gets IsMoved false
            // and IsRotated true.
            IsMoved = _position != Building.Position;
            IsRotated = _rotation != Building.Rotation;
            Building.Position = _position;
            Building.Rotation = _rotation;
        }
    }
}
