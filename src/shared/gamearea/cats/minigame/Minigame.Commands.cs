using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.Cats.Minigame;

public sealed partial class Minigame
{
    /// <summary>A cat asks for a game. The sender has checked that it may.</summary>
    [ProtoContract(236)]
    [ProtoInclude(154)]
    public class Start : Command
    {
        public Start()
        {
        }

        public Start(Cat cat, MinigameData minigameModel) => (_catId, _minigameModel) = (cat.Id, minigameModel);

        [ProtoMember(1)] private long _catId;
        [ProtoMember(2)] private MinigameData? _minigameModel;

        public Cat Cat { get; private set; }
        public Minigame Minigame { get; private set; }

        protected override bool Check()
        {
            Cat = GameArea.Cats.GetCat(_catId) ?? throw new InvalidOperationException($"Cannot find cat for id ({_catId})");
            return _minigameModel is not null ? true : throw new InvalidOperationException("Minigame model is null");
        }

        protected override void Execute() => Minigame = GameArea.Minigames.StartGame(Cat, _minigameModel!);
    }

    /// <summary>The player has won a game: it brings a reward and makes friends.</summary>
    [ProtoContract(238)]
    [ProtoInclude(155)]
    public class Finish : Command
    {
        public Finish()
        {
        }

        public Finish(Cat cat) => _catId = cat.Id;

        [ProtoMember(1)] private long _catId;

        public Cat Cat { get; private set; }
        public Minigame Minigame { get; private set; }

        /// <summary>What the player got. Null if the reward lies in the town, to be picked up.</summary>
        public ItemArray? IssuedReward { get; private set; }

        protected override bool Check()
        {
            Cat = GameArea.Cats.GetCat(_catId) ?? throw new InvalidOperationException($"Cannot find cat for id ({_catId})");
            if (Cat.CurrentMinigame is not { } minigame) return false;      // The player was a moment too late.
            Minigame = minigame;
            return true;
        }

        protected override void Execute()
        {
            Minigame.Complete();
            Cat.PlayerRelation.ApplyChange(Minigame.Data.RelationIncrease);
            Complete(Minigame.Data.Reward.Generate(GameArea, RewardType.Minigame));
        }

        protected virtual void Complete(ItemArray reward) =>
            IssuedReward = GameArea.Inventory.AddItems(reward, ItemSourceType.MinigameReward, Cat.Data.Name);
    }
}
