using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.WorldMap;

/// <summary>A pile of items that lies in the town until the player picks it up or its time is over.</summary>
[ProtoContract(237)]
[ProtoInclude(145)]
public sealed class AreaReward : GameAreaUnit, IGameAreaTimerHandler
{
    public AreaReward()
    {
    }

    /// <param name="lifetime">Zero if the items stay until they are picked up.</param>
    public AreaReward(GameAreaState gameArea, CatPosition position, ItemArray items, TimeSpan lifetime) : base(gameArea)
    {
        Position = position;
        Items = Unpack(items);
        if (lifetime == TimeSpan.Zero) return;
        _timer = new(gameArea, handler: this);
        _timer.Activate(lifetime);
    }

    [ProtoMember(1)] public CatPosition Position { get; private set; }
    [ProtoMember(2)] public ItemArray Items { get; private set; }
    [ProtoMember(3)] private GameAreaTimer? _timer;

    void IGameAreaTimerHandler.OnTimerStarted(GameAreaTimer timer)
    {
    }

    void IGameAreaTimerHandler.OnTimerCompleted(GameAreaTimer timer) => Destroy();

    protected override void OnDestroy()
    {
        GameArea.Area.AreaRewards.Remove(this);
        _timer?.Destroy();
    }

    /// <summary>Replaces chests with their content.</summary>
    private ItemArray Unpack(ItemArray items)
    {
        var unpacked = new ItemArray();
        foreach (var item in items)
        {
            if (item.Item is ChestItem chest) unpacked.SafeMerge(Open(chest, item.Amount));
            else unpacked.SafeMerge(item);
        }
        return unpacked;
    }

    /// <summary>
    /// Returns the content of chests, with this town's multipliers. They weren't applied before, because the reward only named the chest.
    /// </summary>
    private ItemArray Open(ChestItem chest, long count) =>
        GameArea.ApplyEconomicMultiplier(chest.Content.Select(content => content.Multiply(count)), RewardType.Minigame);

    [ProtoContract(240)]
    [ProtoInclude(157)]
    public class Collect : Command
    {
        public Collect()
        {
        }

        public Collect(long rewardId) => _rewardId = rewardId;

        [ProtoMember(1)] private long _rewardId;

        public AreaReward Reward { get; private set; }

        /// <summary>The items that the player got.</summary>
        public ItemArray Received { get; private set; }

        protected override bool Check()
        {
            Reward = GameArea.GetUnit<AreaReward>(_rewardId, throwIfNotFound: false)
                ?? throw new InvalidOperationException("Unknown reward!");
            return true;
        }

        protected override void Execute()
        {
            Received = GameArea.Inventory.AddItems(Reward.Items, ItemSourceType.MinigameReward, "Digging");
            Reward.Destroy();
        }
    }
}
