/*
 * Adds no data to its base; only the type differs.
 */
using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(245)]
[ProtoInclude(100)]
public class MinigameDataCare : MinigameData
{
}
