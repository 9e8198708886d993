using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Cats.Minigame;

public static class MinigameDigging
{
    /// <summary>Ends a digging game. The reward lies in the town for some time, for the player to pick up.</summary>
    [ProtoContract(239)]
    [ProtoInclude(101)]
    public class Finish : Minigame.Finish
    {
        public Finish()
        {
        }

        public Finish(Cat cat, CatPosition position, int lifetimeInSeconds) : base(cat) =>
            (_position, _lifetime) = (position, TimeSpan.FromSeconds(lifetimeInSeconds));

        [ProtoMember(1)] private CatPosition _position;
        [ProtoMember(2)] private TimeSpan _lifetime;

        protected override void Complete(ItemArray reward) => GameArea.Area.EmitReward(_position, reward, _lifetime);
    }
}
