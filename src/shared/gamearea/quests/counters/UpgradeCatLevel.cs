/*
 * Without a Model, each Level.Upgrade message adds one to Value. With a Model, CheckCat compares
 * the cat's level with Level and sets Value straight to Target.
 */
using Game.Protobuf;
using Shared.GameArea.Cats;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts how often cats gain a level, or waits until one cat has reached a level.</summary>
[ProtoContract(326)]
[ProtoInclude(104)]
public sealed class UpgradeCatLevel : QuestCounter
{
    [ProtoMember(1)] public CatData? Model { get; private set; }
    [ProtoMember(2)] public int Level { get; private set; }

    public override void Activate()
    {
        Listen<Cats.Level.Upgrade>(growth =>
        {
            if (Model is null) Value++;
            else CheckCat(growth.Cat);
        });
        // A summoned cat can meet the goal without any upgrade message.
        Listen<Cat.Summon>(arrival => CheckCat(arrival.Cat));
        // With Level 0, the loop would complete the counter for a cat that is already in the town.
        if (Level == 0) return;
        foreach (var cat in GameArea.Cats) CheckCat(cat);
    }

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) =>
        (Model, Level) = (GetData<CatData>(ParamType.Model, parameters), GetData<int>(ParamType.Value, parameters));

    private void CheckCat(Cat cat)
    {
        if (cat.Data == Model && cat.Level.Value >= Level) Value = Target;
    }
}
