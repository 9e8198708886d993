using Game.Protobuf;
using Shared.GameArea.Cats.Minigame;

namespace Shared.GameArea.Cats;

/// <summary>A mini-game for which a cat can ask, and its weight compared with the cat's other ones.</summary>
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
