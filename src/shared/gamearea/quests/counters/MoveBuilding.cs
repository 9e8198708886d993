/*
 * Adds one for each Manipulate message with IsMoved set, whatever its IsRotated says.
 */
using Game.Protobuf;
using Shared.GameArea.Buildings;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(79)]
[ProtoInclude(112)]
public sealed class MoveBuilding : QuestCounter
{
    public override void Activate() => Listen<Building.Manipulate>(change =>
    {
        if (change.IsMoved) Value++;
    });
}
