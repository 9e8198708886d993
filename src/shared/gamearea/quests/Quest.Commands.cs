/*
 * Moves quests on by command. Each command saves only the quest's id; Check looks the quest up
 * through QuestManager, which throws for an unknown id, and Execute works on the quest found, so
 * Check has to run first. Collect turns a completed quest into a collected one and opens what
 * follows, while DebugComplete sends an active quest through the usual completion.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests;

public sealed partial class Quest
{
    /// <summary>Collects the reward of a quest, so that the quests after it can begin.</summary>
    [ProtoContract(164)]
    [ProtoInclude(300)]
    public class Collect : Command
    {
        public Collect()
        {
        }

        public Collect(Quest quest) => _questId = quest.Id;

        [ProtoMember(1)] private long _questId;

        public Quest Quest { get; private set; }

        /// <summary>The items that the player got.</summary>
        public IReadOnlyItemArray Reward { get; private set; }

        protected override bool Check()
        {
            Quest = GameArea.Quests.GetQuest(_questId);
            return Quest.CanCollect ? true : throw new InvalidOperationException($"Cannot collect quest ({Quest.Data.Name})");
        }

        protected override void Execute()
        {
            // Must come first: a next chapter can only begin once its parent group is in this
            // state, and ActivateNextGroup checks that.
            Quest._state = QuestState.Collected;
            Reward = GameArea.Inventory.AddItems(Quest.GetReward(), ItemSourceType.QuestReward, Quest.Data.Name);
            if (Quest.IsQuestGroup) GameArea.Quests.ActivateNextGroup(Quest);
            // Does nothing for a single quest, because only groups have sub-quests.
            Quest.ActivateSubQuests();
        }
    }

    /// <summary>Completes a quest immediately, so that developers can try out what comes after it.</summary>
    [ProtoContract(333)]
    [ProtoInclude(1004)]
    public class DebugComplete : Command, IDebugCommand
    {
        private Quest _quest;

        public DebugComplete()
        {
        }

        public DebugComplete(Quest quest) => _questId = quest.Id;

        [ProtoMember(1)] private long _questId;

        protected override bool Check()
        {
            _quest = GameArea.Quests.GetQuest(_questId);
            return true;
        }

        /// <summary>
        /// SetValue ignores a quest that isn't active, and completes only one with a counter.
        /// </summary>
        protected override void Execute() => _quest.SetValue(_quest.Target);
    }
}
