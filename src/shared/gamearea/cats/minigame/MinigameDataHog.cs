/*
 * Carries just the inherited data, under a type of its own.
 */
using Game.Protobuf;

namespace Shared.GameArea.Cats.Minigame;

[ProtoContract(273)]
[ProtoInclude(103)]
public class MinigameDataHog : MinigameData
{
}
