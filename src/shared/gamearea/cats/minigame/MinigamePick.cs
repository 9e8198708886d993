using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats.Minigame;

public static class MinigamePick
{
    /// <summary>Ends a game in which the player gives the cat the item that it asked for.</summary>
    [ProtoContract(249)]
    [ProtoInclude(102)]
    public class Finish : Minigame.Finish
    {
        public Finish()
        {
        }

        public Finish(Cat cat, ItemAmount item) : base(cat) => _item = item;

        [ProtoMember(1)] private ItemAmount? _item;

        /// <summary>Whether the player has the item.</summary>
        public bool Check(GameAreaState gameArea) => gameArea.Inventory.ContainsItemAmount(_item);

        protected override bool Check() => Check(GameArea) && base.Check();

        protected override void Complete(ItemArray reward)
        {
            base.Complete(reward);
            if (_item is not null) GameArea.Inventory.RemoveItem(_item, ItemSourceType.MinigameCharge, Cat.Data.Name);
        }
    }
}
