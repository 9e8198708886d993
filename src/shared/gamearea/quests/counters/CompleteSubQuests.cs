using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

/// <summary>The quests of a group whose rewards were taken.</summary>
[ProtoContract(74)]
[ProtoInclude(100)]
public sealed class CompleteSubQuests : QuestCounter
{
    public override void LoadCompleted() => Update();

    /// <summary>Leaves out the quests that have been blocked since.</summary>
    public override void Update()
    {
        CountQuests();
        CountCollected();
    }

    public override void Activate()
    {
        CountQuests();          // Counted now and not when the town was loaded: the group may have been generated since.
        Listen<Quest.Collect>(_ => CountCollected());
    }

    private void CountQuests() => Target = Quest.SubQuests.Count(quest => !quest.IsBlocked);
    private void CountCollected() => Value = Quest.SubQuests.Count(quest => quest.IsCollected);
}
