/*
 * Finishes a timer at once for a price. The command saves only the timer's id; Check finds the
 * timer, computes the price and throws if either the timer or the money is missing. Execute relies
 * on the two fields that Check has filled, so Check must run first.
 */
using System.Globalization;
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea;

public partial class GameAreaTimer
{
    /// <summary>Completes a running timer for premium currency.</summary>
    [ProtoContract(163)]
    [ProtoInclude(131)]
    public class Skip : Command
    {
        [ProtoMember(1)] private long _timerId;

        private GameAreaTimer _timer;
        private ItemAmount _cost;

        public Skip()
        {
        }

        public Skip(TimerSpeedUp speedUp) => _timerId = speedUp.Timer?.TimerId ?? 0;

        protected override bool Check()
        {
            _timer = GameArea.GetTimer(_timerId) ?? throw new InvalidOperationException($"Wrong GameAreaTimer id ({_timerId})");
            // Computed from the town's own timer, so the price doesn't depend on the TimerSpeedUp
            // passed to the constructor.
            _cost = new TimerSpeedUp(_timer).GetCost();
            return GameArea.Inventory.ContainsItemAmount(_cost)
                ? true
                : throw new InvalidOperationException($"Not enough resources to skip timer ({_cost})");
        }

        protected override void Execute()
        {
            GameArea.Inventory.RemoveItem(_cost, ItemSourceType.SpeedUpTimer, _timerId.ToString(CultureInfo.InvariantCulture));
            _timer.Complete(triggerCallback: true);
        }
    }
}
