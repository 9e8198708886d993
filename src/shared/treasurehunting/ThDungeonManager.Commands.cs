/*
 * Carries out the steps of a dungeon run as commands nested in the manager, which lets them change
 * its private state. In each command, Check looks up what is needed and keeps it in fields and
 * properties, and Execute relies on those values, so Check must come first. A run goes from
 * StartGame through any number of FinishDungeon commands, one per completed map, to FinishGame,
 * which pays out. In between, the gathered items build up in the manager, while each command
 * brings only those of its own map. Except for StartGame and RestoreEnergy, the commands throw if
 * no run is in progress.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Shared.TreasureHunting;

public sealed partial class ThDungeonManager
{
    /// <summary>Starts a run through the dungeon with a team of cats. The run uses the dungeon's energy, not that of the cats.</summary>
    [ProtoContract(356)]
    [ProtoInclude(525)]
    public class StartGame : Command, ICatActivityChange
    {
        public StartGame()
        {
        }

        /// <summary>
        /// Null entries are dropped, and only the ids are kept, from which Check finds the cats
        /// again.
        /// </summary>
        public StartGame(IEnumerable<Cat?> cats) => _catIds = [.. cats.OfType<Cat>().Select(cat => cat.Id)];

        [ProtoMember(1)] private long[]? _catIds;

        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public Map Map { get; private set; }
        public string Name { get; private set; }

        protected override bool Check()
        {
            var dungeon = GameArea.ThDungeon;
            Cats = GameArea.ChooseTeam(_catIds, dungeon.IsGameStarted);
            // Generate the map again, as the server does. The rewards in its chests depend on the town, which may have changed since a screen
            // generated the map.
            dungeon._map = null;
            Map = dungeon.Map;
            Name = dungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
            var dungeon = GameArea.ThDungeon;
            // From here on IsGameStarted is true. The Map getter then returns the board that Check
            // generated for as long as GameSeed stays the same, and the token of the week is no
            // longer updated.
            dungeon._catIds = _catIds;
            // EndRun leaves the items of the last run in place, so without this they would be paid
            // out again.
            dungeon._gatheredResources.Clear();
            dungeon.Energy -= dungeon.Config.StartCostEnergy;
            foreach (var cat in Cats) cat.ChangeActivity(CatActivity.TreasureHunting);
        }
    }

    /// <summary>Refills the dungeon's energy for premium currency.</summary>
    [ProtoContract(357)]
    [ProtoInclude(529)]
    public class RestoreEnergy : Command
    {
        private ItemAmount _premium;

        protected override bool Check()
        {
            // The price is fixed before Execute raises the refill count on which it depends, so
            // the amount that was checked is also the amount removed.
            _premium = GameArea.ThDungeon.CostOfRecharge;
            if (_premium.Amount <= 0) throw new InvalidOperationException($"Restore Dungeon energy. Wrong amount. ({_premium.Amount})");
            return GameArea.Inventory.ContainsItemAmount(_premium) ? true : throw new InvalidOperationException(
                $"Restore Dungeon energy. Premium is not enough ({_premium.Amount}). Actual: ({GameArea.CurrentPremium.Amount})");
        }

        protected override void Execute()
        {
            var dungeon = GameArea.ThDungeon;
            GameArea.Inventory.RemoveItem(_premium, ItemSourceType.TreasureHunting, $"Restore Dungeon energy for ({_premium.Amount})");
            // Makes CostOfRecharge use the next price step. HandleDayChanged sets the count back
            // to 0.
            dungeon._restoreEnergyCount++;
            // Sets the full amount instead of adding to the rest. The time of the next free refill
            // stays as it was.
            dungeon.Energy = dungeon.Config.Energy;
        }
    }

    /// <summary>Tells listeners that the team begins the next map. Doesn't change the game.</summary>
    [ProtoContract(358)]
    [ProtoInclude(527)]
    public class StartDungeon : Command
    {
        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public Map Map { get; private set; }
        public string Name { get; private set; }

        protected override bool Check()
        {
            // Throws if no run is in progress.
            Cats = GameArea.ThDungeon.GetStartedTeam();
            Map = GameArea.ThDungeon.Map;
            Name = GameArea.ThDungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
        }
    }

    /// <summary>Finishes a map whose door was found, and goes on to the next one.</summary>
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
            // Called only for its exception when no run is in progress.
            dungeon.GetStartedTeam();
            // Compares the items of this map alone with the contents of its chests. The result
            // doesn't stop the command.
            IsSuspicious = !dungeon.IsPossible(_gatheredResources);
            Name = dungeon.GetName();
            return true;
        }

        protected override void Execute()
        {
            // Limits the energy to the range from 0 to Config.Energy: with a maximum of 100, a
            // reported 120 becomes 100 and -5 becomes 0.
            GameArea.ThDungeon.LeaveMap(_energyLeft, _gatheredResources);
            // Reads the chests of the finished map before it draws a new seed. That is why Check
            // has to take the name and the board's contents beforehand.
            GameArea.ThDungeon.NextMap();
        }
    }

    /// <summary>
    /// Ends the run. The player gets everything that the team has gathered, even if it hasn't found the door of the last map.
    /// </summary>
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
            // Takes the manager's total for the run, not this command's field of the same name,
            // which holds only the last map's items. LeaveMap has just merged those into the
            // total.
            Add(dungeon._gatheredResources, "Gathered resource");
            // The bonus is calculated from Resources while it holds just the gathered items, and
            // with the seed of the last map, which EndRun replaces.
            Bonus = Add(GameArea.CalculateAdventureBonus(Resources, dungeon.GameSeed), "Cats bonus");
            foreach (var cat in Cats) cat.ChangeActivity(CatActivity.AI);
            // Counts the tokens among the gathered items, so tokens from the bonus don't add to
            // the token total. NextMap isn't called, so the last map doesn't count as done: two
            // FinishDungeon commands and then this one make a result of 2.
            dungeon.EndRun();
        }

        private ItemArray Add(IReadOnlyItemArray items, string sender)
        {
            Resources.Merge(items);
            // Returns what was actually added. If 10 items come in and 7 are added, Resources
            // grows by 10 and Received by 7.
            var received = GameArea.Inventory.AddItems(items, ItemSourceType.Dungeon, sender);
            Received.Merge(received);
            return received;
        }
    }
}
