using Game.Protobuf;
using Shared.GameArea.Cats.Minigame;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts the mini-games that the player wins.</summary>
[ProtoContract(324)]
[ProtoInclude(101)]
public sealed class CompleteMinigame : QuestCounter
{
    public override void Activate() => Listen<Minigame.Finish>(_ => Value++);
}
