/*
 * Moves the whole units that a building has produced into the inventory. Check resolves the
 * building and fixes the amount in _resource, and Execute splits that same amount, so Check has to
 * run first. Result then holds only the part that was added.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

public sealed partial class SpecializationExtraction
{
    /// <summary>Collects what the building has produced. What doesn't fit into the storage stays in the building.</summary>
    [ProtoContract(185)]
    [ProtoInclude(206)]
    public class Collect : Command
    {
        private SpecializationExtraction _specialization;
        private ItemAmount _resource;

        public Collect()
        {
        }

        public Collect(Building building) => _buildingId = building.Id;

        [ProtoMember(1)] private long _buildingId;

        public Building Building { get; private set; }
        public ItemAmount Result { get; private set; }

        protected override bool Check()
        {
            Building = GameArea.Buildings.GetBuilding(_buildingId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Invalid building id ({_buildingId})");
            _specialization = Building.GetSpecialization<SpecializationExtraction>()
                ?? throw new InvalidOperationException($"Invalid specialization for building ({Building.Item.Name})");
            // Fractions are cut off, so 7.8 gives 7. Below one unit there is nothing to collect
            // and the command throws, so test HasWholePiece before sending it.
            _resource = _specialization.GetExtractedResource();
            if (_resource.Amount <= 0)
                throw new InvalidOperationException($"Invalid resource amount ({_resource}) from building ({Building.Item.Name})");
            return GameArea.Inventory.CanAddItem(_resource.Item!);
        }

        protected override void Execute()
        {
            GameArea.Inventory.ApplyLimit(_resource, out var fitting);
            // With 50 units and room for 30, 20 stay in the building. Restarting the production
            // time keeps the collected units from being counted again.
            _specialization.StartOver(_resource.Amount - fitting.Amount);
            GameArea.Inventory.AddItem(fitting, ItemSourceType.ExtractionCollect, Building.Item.Name);
            Result = fitting;
        }
    }
}
