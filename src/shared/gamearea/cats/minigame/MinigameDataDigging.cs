/*
 * Inherits all its data; the type alone marks the kind.
 */
using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(246)]
[ProtoInclude(101)]
public class MinigameDataDigging : MinigameData
{
}
