using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting;

[ProtoContract(285)]
public class TreasureHuntingManager
{
    public TreasureHuntingManager()
    {
    }

    public TreasureHuntingManager(GameAreaState gameArea) => GameArea = gameArea;

    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private Rand _levelRandom;
    [ProtoMember(2)] public ThWaveConfigModel WaveConfig { get; private set; }
    [ProtoMember(3)] public ThLevelConfigModel LevelConfig { get; private set; }
    [ProtoMember(4)] private ThTargetTypeModel[] _waveTargets;
    [ProtoMember(5)] private ThModTypeModel[] _waveMods;
    [ProtoMember(6)] private int _gatheredPoints;
    [ProtoMember(7)] private long[] _catIds;
    [ProtoMember(8)] public long GameSeed { get; private set; }
    [ProtoMember(9)] public int GamesPlayed { get; private set; }

    public bool IsGameStarted => _catIds is not null;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(290)]
    [ProtoInclude(520)]
    public class StartGame : Command
    {
        [ProtoMember(1)] private long[] _catIds;
    }

    [ProtoContract(291)]
    [ProtoInclude(521)]
    public class DiscardGame : Command
    {
    }

    [ProtoContract(292)]
    [ProtoInclude(522)]
    public class FinishGame : Command
    {
        [ProtoMember(1)] private ItemArray _gatheredResources = new();
        [ProtoMember(2)] private long _energyLeftTotal;
        [ProtoMember(3)] private long _energySpentTotal;
        [ProtoMember(4)] public Result GameResult { get; private set; }

        public bool IsSucceeded => GameResult.HasFlag(Result.Success);

        /// <summary>What the player got.</summary>
        public ItemArray Resources { get; private set; } = new();

        /// <summary>What was found of the things that the next part of the land takes.</summary>
        public int UnlocksAmount { get; private set; }

        [Flags]
        public enum Result
        {
            Unknown = 0,
            Success = 1,
            Rewarded = 2,
            EnergyPurchased = 4,
        }
    }

    [ProtoContract(304)]
    [ProtoInclude(523)]
    public class PurchaseEnergy : Command
    {
        [ProtoMember(1)] private long _energy;
        [ProtoMember(2)] private long[] _catIds;
    }
}
