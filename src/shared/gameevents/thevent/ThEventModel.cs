using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Utilities;

namespace Shared.GameEvents.ThEvent;

/// <summary>An event of some days, in which successful treasure hunts open one chest after another.</summary>
[ProtoContract(365)]
public class ThEventModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public DateTime StartTime { get; private set; }
    [ProtoMember(3)] public DateTime FinishTime { get; private set; }
    [ProtoMember(4)] private Reward[] _chestRewards;

    /// <summary>The look of all chests but the last.</summary>
    [ProtoMember(5)] public Item IntermediateChest { get; private set; }
    [ProtoMember(6)] public Item FinalChest { get; private set; }

    /// <summary>The numbers of successful hunts that are needed from one chest to the next.</summary>
    [ProtoMember(7)] public int[] _gamesBetweenChests { get; set; }

    public int ChestsCount => _chestRewards.Length;

    /// <summary>Returns the number of successful hunts between the first chest and this one.</summary>
    public int GetGamesCount(int chestIndex) => _gamesBetweenChests.Take(chestIndex).Sum();

    public Reward GetReward(int chestIndex) => _chestRewards.AtOrNearest(chestIndex);
}
