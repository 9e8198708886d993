using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameEvents.ThEvent;

public sealed partial class ThEventManager
{
    /// <summary>One chest of the running event.</summary>
    public sealed class ChestInfo(ThEventManager manager, ThEventModel eventModel, int index)
    {
        public int Index => index;
        public Item Chest => index == eventModel.ChestsCount - 1 ? eventModel.FinalChest : eventModel.IntermediateChest;
        public Reward Reward => eventModel.GetReward(index);

        /// <summary>The chest opens when the player's successful hunts, including those before the event, reach this number.</summary>
        public int UnlockIndex => eventModel.GetGamesCount(index) + manager._startEventIndex;

        /// <summary>The chest's position on the event's progress bar, from 0 to 1.</summary>
        public float Progress => eventModel.GetGamesCount(index) / (float)eventModel.GetGamesCount(eventModel.ChestsCount);

        public bool IsCollected => manager._rewardsCollected[index];
        public bool CanBeCollected => !IsCollected && manager.GameArea.TreasureHunting.GamesPlayed >= UnlockIndex;
    }

    /// <summary>Collects the content of a chest. The event is over when all chests are empty.</summary>
    [ProtoContract(367)]
    [ProtoInclude(560)]
    public class Collect : Command
    {
        public Collect()
        {
        }

        public Collect(int chestIndex) => _chestIndex = chestIndex;

        [ProtoMember(1)] private int _chestIndex;

        /// <summary>The items that the player got.</summary>
        public ItemArray Reward { get; private set; }

        protected override bool Check()
        {
            var events = GameArea.ThEventManager;
            if (!events.IsEventStarted) throw new InvalidOperationException("Th Event is not started");
            return events.GetChestInfos().ElementAtOrDefault(_chestIndex)?.CanBeCollected
                ?? throw new InvalidOperationException($"Wrong chest index: ({_chestIndex}) for ({events.CurrentEventName})");
        }

        protected override void Execute()
        {
            var events = GameArea.ThEventManager;
            var reward = events._currentEvent!.GetReward(_chestIndex).Generate(GameArea, RewardType.Daily, events._rand);
            Reward = GameArea.Inventory.AddItems(reward, ItemSourceType.ThEvent, $"Chest_{_chestIndex}");
            events._rewardsCollected[_chestIndex] = true;
            if (events._rewardsCollected.All(collected => collected)) events.FinishEvent();
        }
    }
}
