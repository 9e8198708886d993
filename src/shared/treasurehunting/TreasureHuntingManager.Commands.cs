using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting;

public sealed partial class TreasureHuntingManager
{
    /// <summary>Starts a treasure hunt with a team of cats.</summary>
    [ProtoContract(290)]
    [ProtoInclude(520)]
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
            var hunts = GameArea.TreasureHunting;
            Cats = GameArea.ChooseTeam(_catIds, hunts.IsGameStarted);
            Map = hunts.Map;
            Name = hunts.GetName();
            return true;
        }

        protected override void Execute()
        {
            GameArea.TreasureHunting._catIds = _catIds;
            foreach (var cat in Cats)
            {
                cat.Energy.SpendEnergy(0);          // Stores the energy that was restored until now.
                cat.ChangeActivity(CatActivity.TreasureHunting);
            }
        }
    }

    /// <summary>Cancels the hunt. Each cat loses a quarter of its energy, and the next hunt uses the same board.</summary>
    [ProtoContract(291)]
    [ProtoInclude(521)]
    public class DiscardGame : Command, ICatActivityChange
    {
        public IReadOnlyList<Cat> Cats { get; private set; } = [];

        protected override bool Check()
        {
            Cats = GameArea.TreasureHunting.GetStartedTeam();
            return true;
        }

        protected override void Execute()
        {
            foreach (var cat in Cats)
            {
                cat.Energy.SpendEnergy(Math.Max(1, cat.Energy.Value / 4));
                cat.ChangeActivity(CatActivity.AI);
            }
            GameArea.TreasureHunting._catIds = null;
            // Generate the map again next time, because the client has changed it during the hunt.
            GameArea.TreasureHunting._map = null;
        }
    }

    /// <summary>Ends the hunt. The player only gets the items that were gathered if all targets were found.</summary>
    [ProtoContract(292)]
    [ProtoInclude(522)]
    public class FinishGame : Command, ICatActivityChange
    {
        private ItemArray _generatedItems = new();

        public FinishGame()
        {
        }

        public FinishGame(long energyLeftTotal, long energySpentTotal, IEnumerable<ItemAmount?>? resources, Result gameResult)
        {
            _gatheredResources.SafeMerge(resources);
            _energyLeftTotal = energyLeftTotal;
            _energySpentTotal = energySpentTotal;
            GameResult = gameResult;
        }

        [ProtoMember(1)] private ItemArray _gatheredResources = new();
        [ProtoMember(2)] private long _energyLeftTotal;
        [ProtoMember(3)] private long _energySpentTotal;
        [ProtoMember(4)] public Result GameResult { get; private set; }

        /// <summary>Whether all targets were found.</summary>
        public bool IsSucceeded => GameResult.HasFlag(Result.Success);

        public IReadOnlyList<Cat> Cats { get; private set; } = [];
        public string Name { get; private set; }

        /// <summary>Whether the team brings more than the board can have given. This is only reported, not refused.</summary>
        public bool IsSuspicious { get; private set; }

        /// <summary>
        /// The number of items on the board that unlock the next expansion. The player has only found them if <see cref="IsSucceeded"/>.
        /// </summary>
        public int UnlocksAmount { get; private set; }

        /// <summary>All items that the cats have brought, even if there was no room for them.</summary>
        public ItemArray Resources { get; } = new();

        /// <summary>The items that the player got.</summary>
        public ItemArray Received { get; } = new();

        /// <summary>The part of <see cref="Received"/> that cats with certain professions have added.</summary>
        public IReadOnlyItemArray Bonus { get; private set; } = new ItemArray();

        protected override bool Check()
        {
            var hunts = GameArea.TreasureHunting;
            Cats = hunts.GetStartedTeam();
            if (IsSucceeded)
            {
                _generatedItems = new();
                _generatedItems.Merge(hunts.Map.ItemInfos.Select(item => new ItemAmount(item.Item, item.InitialAmount)));
                IsSuspicious = !GameArea.IsPossible(_gatheredResources, _generatedItems);
            }
            else
            {
                IsSuspicious = !_gatheredResources.IsEmpty();
            }
            UnlocksAmount = hunts.BoardPlan.TargetDifficulty is ThFindItemDifficultyModel { Target.ItemCategory: ItemCategory.ExpansionUnlock } target
                ? target.Amount
                : 0;
            return true;
        }

        protected override void Execute()
        {
            var hunts = GameArea.TreasureHunting;
            if (IsSucceeded)
            {
                Add(_gatheredResources, "Gathered resource");
                if (GameResult.HasFlag(Result.Rewarded)) Add(_generatedItems, "Ads reward");
                Bonus = Add(GameArea.CalculateAdventureBonus(Resources, hunts.GameSeed), "Cats bonus");
            }
            ShareEnergy();
            Name = hunts.GetName();
            hunts.NextWave(GameResult, _energySpentTotal);
        }

        private ItemArray Add(IReadOnlyItemArray items, string sender)
        {
            Resources.Merge(items);
            var received = GameArea.Inventory.AddItems(items, ItemSourceType.TreasureHunting, sender);
            Received.Merge(received);
            return received;
        }

        /// <summary>
        /// Divides the team's remaining energy among the cats, in proportion to what each of them brought. If more is left than they
        /// brought, because the player has bought energy, the surplus is divided in proportion to what each cat is missing.
        /// </summary>
        private void ShareEnergy()
        {
            var left = Math.Max(0, _energyLeftTotal);
            var (values, totals) = (Cats.Sum(cat => cat.Energy.Value), Cats.Sum(cat => cat.Energy.Total));
            foreach (var cat in Cats)
            {
                var (value, total) = (cat.Energy.Value, cat.Energy.Total);
                cat.Energy.SetEnergy(left < values
                    ? MathExtension.DivideAndRound(left * value, values, 10)
                    : value + MathExtension.DivideAndRound((total - value) * (left - values), Math.Max(1, totals - values), 10));
                cat.ChangeActivity(CatActivity.AI);
            }
        }

        [Flags]
        public enum Result
        {
            Unknown = 0,

            /// <summary>All targets were found.</summary>
            Success = 1,

            /// <summary>The player has watched an ad, and also gets all items that lay on the board.</summary>
            Rewarded = 2,

            /// <summary>The player has bought energy during the hunt.</summary>
            EnergyPurchased = 4,
        }
    }

    /// <summary>
    /// Buys energy for the team during a hunt. The hunt can use it immediately. What is left in the end goes to the cats.
    /// </summary>
    [ProtoContract(304)]
    [ProtoInclude(523)]
    public class PurchaseEnergy : Command
    {
        private ItemAmount _premium;

        public PurchaseEnergy()
        {
        }

        public PurchaseEnergy(long energy, IEnumerable<Cat> cats) => (_energy, _catIds) = (energy, [.. cats.Select(cat => cat.Id)]);

        [ProtoMember(1)] private long _energy;
        [ProtoMember(2)] private long[]? _catIds;

        public long PurchasedEnergy { get; private set; }

        protected override bool Check()
        {
            var cats = GameArea.GetUnits<Cat>(_catIds ?? [], throwIfNotFound: true);
            _premium = new(GameArea.Config.PremiumItem, GameArea.ConvertEnergyToPremiumAmount(_energy, cats));
            if (_premium.Amount <= 0) throw new InvalidOperationException($"Purchase energy. Wrong amount. ({_premium.Amount})");
            return GameArea.Inventory.ContainsItemAmount(_premium) ? true : throw new InvalidOperationException(
                $"Purchase energy. Premium is not enough ({_premium.Amount}). Actual: ({GameArea.CurrentPremium.Amount})");
        }

        protected override void Execute()
        {
            GameArea.Inventory.RemoveItem(_premium, ItemSourceType.TreasureHunting, $"Purchase energy ({_energy}) for ({_premium.Amount})");
            PurchasedEnergy = _energy;
        }
    }
}
