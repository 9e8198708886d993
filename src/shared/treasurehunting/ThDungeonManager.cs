using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting;

[ProtoContract(354)]
public class ThDungeonManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private DateTime _activationTime;
    [ProtoMember(2)] private Rand _rand;
    [ProtoMember(3)] public ThWaveConfigModel WaveConfig { get; private set; }
    [ProtoMember(8)] public long GameSeed { get; private set; }
    [ProtoMember(9)] public int Energy { get; private set; }
    [ProtoMember(10)] private DateTime _nextChargeTime;
    [ProtoMember(11)] private int _restoreEnergyCount;
    [ProtoMember(12)] private long[] _catIds;
    [ProtoMember(13)] private ItemArray _gatheredResources = new();
    [ProtoMember(14)] public int DungeonResult { get; private set; }
    [ProtoMember(15)] public int TotalDungeonsPlayed { get; private set; }
    [ProtoMember(16)] private ItemAmount _currentTokenInfo;
    [ProtoMember(17)] public int BestDungeonResultForToken { get; private set; }
    [ProtoMember(19)] private int _goldChestIndex;
    [ProtoMember(20)] private int _levelsForEmptyChests;
    [ProtoMember(21)] private int _emptyChests;
    [ProtoMember(22)] private GameAreaTimer _timer;

    public bool IsActivated => _activationTime > DateTime.MinValue;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(356)]
    [ProtoInclude(525)]
    public class StartGame : Command
    {
        [ProtoMember(1)] private long[] _catIds;
    }

    [ProtoContract(357)]
    [ProtoInclude(529)]
    public class RestoreEnergy : Command
    {
    }

    [ProtoContract(358)]
    [ProtoInclude(527)]
    public class StartDungeon : Command
    {
    }

    [ProtoContract(359)]
    [ProtoInclude(528)]
    public class FinishGame : Command
    {
        [ProtoMember(1)] private ItemArray _gatheredResources = new();
        [ProtoMember(2)] private int _energyLeft;
    }

    [ProtoContract(360)]
    [ProtoInclude(526)]
    public class FinishDungeon : Command
    {
        [ProtoMember(1)] private int _energyLeft;
        [ProtoMember(2)] private ItemArray _gatheredResources = new();
    }
}
