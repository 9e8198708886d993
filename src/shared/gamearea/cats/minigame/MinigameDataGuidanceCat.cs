/*
 * Relies on the base for all data; its type identifies it.
 */
using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(247)]
[ProtoInclude(104)]
public class MinigameDataGuidanceCat : MinigameData
{
}
