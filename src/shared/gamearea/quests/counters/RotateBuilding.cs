/*
 * Adds one for each Manipulate message with IsRotated set, whatever its IsMoved says.
 */
using Game.Protobuf;
using Shared.GameArea.Buildings;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(81)]
[ProtoInclude(111)]
public sealed class RotateBuilding : QuestCounter
{
    public override void Activate() => Listen<Building.Manipulate>(change =>
    {
        if (change.IsRotated) Value++;
    });
}
