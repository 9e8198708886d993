using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameArea;

/// <content>The player's level and currencies.</content>
public partial class GameAreaState
{
    private List<PlayerLevelData>? levelUps;

    /// <summary>The player's levels, sorted from the lowest on.</summary>
    /// <remarks>Sorted on first use, because requirements need the levels while a town is still being loaded.</remarks>
    private List<PlayerLevelData> LevelUps => levelUps ??= [.. Config.LevelUps.Order()];

    public PlayerLevelData CurrentLevelData => LevelUps[_currentLevel];
    public PlayerLevelData? NextLevelData => LevelUps.ElementAtOrDefault(_currentLevel + 1);

    public ItemAmount CurrentExperience => Inventory.GetItemAmount(Config.ExperienceItem);
    public ItemAmount CurrentCoins => Inventory.GetItemAmount(Config.CoinItem);
    public ItemAmount CurrentPremium => Inventory.GetItemAmount(Config.PremiumItem);
    public ItemAmount CurrentPearls => Inventory.GetItemAmount(Config.PearlsItem);
    public ItemAmount CurrentMaterials => Inventory.GetItemAmount(Config.MaterialsItem);
    public ItemAmount CurrentFoods => Inventory.GetItemAmount(Config.FoodItem);

    public bool IsDungeonAvailable => ThDungeon is { IsActivated: true };

    public bool CanLevelUp() => NextLevelData is { } next && CurrentExperience.Amount >= next.CumulativeExperience;

    /// <summary>Raises the player to the next level, and restores the energy of all cats.</summary>
    [ProtoContract(212)]
    [ProtoInclude(130)]
    public class LevelUp : Command
    {
        public ItemArray? Reward { get; private set; }

        /// <remarks>
        /// This check already draws the reward, which advances the town's random numbers. Use <see cref="CanLevelUp"/> just to ask.
        /// </remarks>
        protected override bool Check()
        {
            if (!GameArea.CanLevelUp()) throw new InvalidOperationException("Cannot level up player.");
            Reward = GameArea.NextLevelData!.Reward?.Generate(GameArea, RewardType.Daily);
            return true;
        }

        protected override void Execute()
        {
            if (Reward is not null) Reward = GameArea.Inventory.AddItems(Reward, ItemSourceType.LevelUpReward, "PlayerLevelUpReward");
            foreach (var cat in GameArea.Cats) cat.Energy.SetEnergy(cat.Energy.Total);
            GameArea._currentLevel++;
        }
    }
}
