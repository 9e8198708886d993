using Game.Protobuf;
using Shared.GameArea.Cats.Minigame;

namespace Shared.GameArea.Cats;

/// <summary>A mini-game of a cat, and how likely it is compared with the cat's other ones.</summary>
[ProtoContract(254)]
public sealed class CatMinigameData
{
    public CatMinigameData()
    {
    }

    public CatMinigameData(MinigameData minigame, int weight) => (Minigame, Weight) = (minigame, weight);

    [ProtoMember(1)] public int Weight { get; private set; }
    [ProtoMember(2)] public MinigameData Minigame { get; private set; }
}
