using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;

namespace Shared.GameArea.Cats.Minigame;

public sealed partial class Minigame
{
    /// <summary>Starts a mini-game for which a cat asks. The sender has to check beforehand whether the cat may ask.</summary>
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

    /// <summary>Ends a mini-game that the player has won. Gives the reward, and improves the cat's relation to the player.</summary>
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

        /// <summary>The items that the player got. Null if they lie in the town, to be picked up.</summary>
        public ItemArray? IssuedReward { get; private set; }

        protected override bool Check()
        {
            Cat = GameArea.Cats.GetCat(_catId) ?? throw new InvalidOperationException($"Cannot find cat for id ({_catId})");
            if (Cat.CurrentMinigame is not { } minigame) return false;      // The game has just ended because its time was over.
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
