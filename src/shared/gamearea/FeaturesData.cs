/*
 * Holds the numbers that tune cat relations and mini-game requests; other code can read them all
 * but change only the name.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea;

/// <summary>Settings of cats and mini-games.</summary>
[ProtoContract(207)]
public class FeaturesData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int StartCatRelationValue { get; private set; }
    [ProtoMember(3)] public int SadCatRelationValue { get; private set; }
    [ProtoMember(4)] public int MinigameMaxValue { get; private set; }
    [ProtoMember(5)] public int GenerateMinigameCooldown { get; private set; }
    [ProtoMember(6)] public int GenRequestRefreshCost { get; private set; }
    /// <summary>
    /// Null until the data fills it, so read it through GenRequestRewardPoints, which gives an
    /// empty list instead.
    /// </summary>
    [ProtoMember(7)] private int[] _genRequestRewardPoints;
    [ProtoMember(8)] public int MaxFeedCatRelationValue { get; private set; }
    [ProtoMember(9)] public int CatRelationDecreaseSpeedSec { get; private set; }

    public IReadOnlyList<int> GenRequestRewardPoints => _genRequestRewardPoints ?? [];
}
