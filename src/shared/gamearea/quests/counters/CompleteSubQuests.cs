using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts the quests of a group whose rewards were collected.</summary>
[ProtoContract(74)]
[ProtoInclude(100)]
public sealed class CompleteSubQuests : QuestCounter
{
    public override void LoadCompleted() => Update();

    /// <summary>Counts the quests again, without those that have been blocked since.</summary>
    public override void Update()
    {
        CountQuests();
        CountCollected();
    }

    public override void Activate()
    {
        CountQuests();          // Count again: the group may have been generated after the town was loaded.
        Listen<Quest.Collect>(_ => CountCollected());
    }

    private void CountQuests() => Target = Quest.SubQuests.Count(quest => !quest.IsBlocked);
    private void CountCollected() => Value = Quest.SubQuests.Count(quest => quest.IsCollected);
}
