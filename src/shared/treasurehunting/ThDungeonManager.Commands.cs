using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Shared.TreasureHunting;

public sealed partial class ThDungeonManager
{
    /// <summary>Sends a team into the first map. The run uses the dungeon's energy, not the cats' own.</summary>
    [ProtoContract(356)]
    [ProtoInclude(525)]
    public class StartGame : Command, ICatActivityChange
    {
        public StartGame()
        {
        }

        public StartGame(IEnumerable<Cat?> cats) => _catIds = [.. cats.OfType<Cat>().Select(cat => cat.Id)];

        [ProtoMember(1)] private long[]? _catIds;

        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public Map Map { get; private set; }
        public string Name { get; private set; }

        protected override bool Check()
        {
            var dungeon = GameArea.ThDungeon;
            Cats = GameArea.ChooseTeam(_catIds, dungeon.IsGameStarted);
            dungeon._map = null;        // Created anew, as on the server: a screen may have created it with older chest values.
            Map = dungeon.Map;
            Name = dungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
            var dungeon = GameArea.ThDungeon;
            dungeon._catIds = _catIds;
            dungeon._gatheredResources.Clear();
            dungeon.Energy -= dungeon.Config.StartCostEnergy;
            foreach (var cat in Cats) cat.ChangeActivity(CatActivity.TreasureHunting);
        }
    }

    /// <summary>Fills the dungeon's energy up for premium currency.</summary>
    [ProtoContract(357)]
    [ProtoInclude(529)]
    public class RestoreEnergy : Command
    {
        private ItemAmount _premium;

        protected override bool Check()
        {
            _premium = GameArea.ThDungeon.CostOfRecharge;
            if (_premium.Amount <= 0) throw new InvalidOperationException($"Restore Dungeon energy. Wrong amount. ({_premium.Amount})");
            return GameArea.Inventory.ContainsItemAmount(_premium) ? true : throw new InvalidOperationException(
                $"Restore Dungeon energy. Premium is not enough ({_premium.Amount}). Actual: ({GameArea.CurrentPremium.Amount})");
        }

        protected override void Execute()
        {
            var dungeon = GameArea.ThDungeon;
            GameArea.Inventory.RemoveItem(_premium, ItemSourceType.TreasureHunting, $"Restore Dungeon energy for ({_premium.Amount})");
            dungeon._restoreEnergyCount++;
            dungeon.Energy = dungeon.Config.Energy;
        }
    }

    /// <summary>Shows the team its next map.</summary>
    [ProtoContract(358)]
    [ProtoInclude(527)]
    public class StartDungeon : Command
    {
        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public Map Map { get; private set; }
        public string Name { get; private set; }

        protected override bool Check()
        {
            Cats = GameArea.ThDungeon.GetStartedTeam();
            Map = GameArea.ThDungeon.Map;
            Name = GameArea.ThDungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
        }
    }

    /// <summary>The door of a map was found, and the team goes on.</summary>
    [ProtoContract(360)]
    [ProtoInclude(526)]
    public class FinishDungeon : Command
    {
        public FinishDungeon()
        {
        }

        public FinishDungeon(int energyLeft, IEnumerable<ItemAmount?>? resources)
        {
            _energyLeft = energyLeft;
            _gatheredResources.SafeMerge(resources);
        }

        [ProtoMember(1)] private int _energyLeft;
        [ProtoMember(2)] private ItemArray _gatheredResources = new();

        /// <inheritdoc cref="TreasureHuntingManager.FinishGame.IsSuspicious"/>
        public bool IsSuspicious { get; private set; }
        public string Name { get; private set; }

        protected override bool Check()
        {
            var dungeon = GameArea.ThDungeon;
            dungeon.GetStartedTeam();
            IsSuspicious = !dungeon.IsPossible(_gatheredResources);
            Name = dungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
            GameArea.ThDungeon.LeaveMap(_energyLeft, _gatheredResources);
            GameArea.ThDungeon.NextMap();
        }
    }

    /// <summary>Brings the team home with all that the run has brought, also when it didn't get out of the last map.</summary>
    [ProtoContract(359)]
    [ProtoInclude(528)]
    public class FinishGame : Command, ICatActivityChange
    {
        public FinishGame()
        {
        }

        public FinishGame(int energyLeft, IEnumerable<ItemAmount?>? resources)
        {
            _gatheredResources.SafeMerge(resources);
            _energyLeft = energyLeft;
        }

        [ProtoMember(1)] private ItemArray _gatheredResources = new();
        [ProtoMember(2)] private int _energyLeft;

        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public string Name { get; private set; }

        /// <inheritdoc cref="TreasureHuntingManager.FinishGame.IsSuspicious"/>
        public bool IsSuspicious { get; private set; }

        /// <inheritdoc cref="TreasureHuntingManager.FinishGame.Resources"/>
        public ItemArray Resources { get; } = new();

        /// <inheritdoc cref="TreasureHuntingManager.FinishGame.Received"/>
        public ItemArray Received { get; } = new();

        /// <inheritdoc cref="TreasureHuntingManager.FinishGame.Bonus"/>
        public IReadOnlyItemArray Bonus { get; private set; } = new ItemArray();

        protected override bool Check()
        {
            var dungeon = GameArea.ThDungeon;
            Cats = dungeon.GetStartedTeam();
            Name = dungeon.GetName();
            IsSuspicious = !dungeon.IsPossible(_gatheredResources);
            return true;
        }

        protected override void Execute()
        {
            var dungeon = GameArea.ThDungeon;
            dungeon.LeaveMap(_energyLeft, _gatheredResources);
            Add(dungeon._gatheredResources, "Gathered resource");
            Bonus = Add(GameArea.CalculateAdventureBonus(Resources, dungeon.GameSeed), "Cats bonus");
            foreach (var cat in Cats) cat.ChangeActivity(CatActivity.AI);
            dungeon.EndRun();
        }

        private ItemArray Add(IReadOnlyItemArray items, string sender)
        {
            Resources.Merge(items);
            var received = GameArea.Inventory.AddItems(items, ItemSourceType.Dungeon, sender);
            Received.Merge(received);
            return received;
        }
    }
}
