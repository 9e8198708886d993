/*
 * Adds one to the quest's value for each FinishGame message of a successful hunt, until the
 * counter is deactivated.
 */
using Game.Protobuf;
using Shared.TreasureHunting;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts successful treasure hunts.</summary>
[ProtoContract(327)]
[ProtoInclude(103)]
public sealed class CompleteTh : QuestCounter
{
    public override void Activate() => Listen<TreasureHuntingManager.FinishGame>(hunt =>
    {
        if (hunt.IsSucceeded) Value++;
    });
}
