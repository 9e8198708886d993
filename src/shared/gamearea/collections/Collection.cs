using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.GameArea.Collections;

/// <summary>A set of cats in the museum. Gives a reward, once, when all of them are in the town.</summary>
[ProtoContract(102)]
[ProtoInclude(144)]
public sealed class Collection : GameAreaUnit
{
    /// <summary>The collection's cats that are in the town. Never saved, but calculated when the town is loaded.</summary>
    private readonly HashSet<Model> _unlockedItems = [];

    public Collection()
    {
    }

    public Collection(GameAreaState gameArea, CollectionData data) : base(gameArea)
    {
        Data = data;
        Validate();
    }

    [ProtoMember(1)] public CollectionData Data { get; private set; }
    [ProtoMember(2)] public bool IsRewarded { get; private set; }

    public int UnlockedCount => _unlockedItems.Count;

    /// <summary>Whether the collection is complete, but its reward hasn't been collected yet.</summary>
    public bool CanBeRewarded => !IsRewarded && UnlockedCount == Data.Items.Count;

    public bool HasItem(Model model) => Data.Items.Contains(model);

    internal void TryToUnlockItem(Model model)
    {
        if (HasItem(model)) _unlockedItems.Add(model);
    }

    protected override void OnLoadCompleted() => Validate();

    private void Validate()
    {
        if (!IsRewarded) _unlockedItems.UnionWith(Data.Items.OfType<CatData>().Where(GameArea.IsCatSummoned));
    }

    /// <summary>Collects the reward of a complete collection.</summary>
    [ProtoContract(167)]
    [ProtoInclude(351)]
    public class Collect : Command
    {
        public Collect()
        {
        }

        public Collect(Collection collection) => _unitId = collection.Id;

        [ProtoMember(1)] private long _unitId;

        public Collection Collection { get; private set; }
        public ItemArray? Reward { get; private set; }

        protected override bool Check()
        {
            Collection = GameArea.GetUnit<Collection>(_unitId, throwIfNotFound: false)
                ?? throw new InvalidOperationException($"Cannot find collection for id ({_unitId})");
            if (Collection.IsRewarded) throw new InvalidOperationException($"Collection ({Collection.Data.Name}) is already rewarded");
            Collection.Validate();
            return Collection.CanBeRewarded
                ? true
                : throw new InvalidOperationException($"Collection ({Collection.Data.Name}) is not valid");
        }

        protected override void Execute()
        {
            Reward = Collection.Data.Reward?.Generate(GameArea, RewardType.Daily);
            if (Reward is not null) Reward = GameArea.Inventory.AddItems(Reward, ItemSourceType.CollectionReward, Collection.Data.Name);
            Collection.IsRewarded = true;
            GameArea.CalculateBonuses();
        }
    }
}
