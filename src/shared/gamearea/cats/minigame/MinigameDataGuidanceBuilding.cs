/*
 * Has no members of its own, so only its type distinguishes it.
 */
using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(297)]
[ProtoInclude(105)]
public class MinigameDataGuidanceBuilding : MinigameData
{
}
