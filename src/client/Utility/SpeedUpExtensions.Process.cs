using Game.Managers;
using Game.UI.Dialogs;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.Utility;

public static partial class SpeedUpExtensions
{
    /// <summary>Pays to end a timer now, or shows the player which resources are missing for that.</summary>
    /// <param name="handleAccept">Runs when the timer is over.</param>
    /// <param name="handleGo">Runs when the shortage dialog sends the player to the shop.</param>
    /// <returns>Whether the timer is over.</returns>
    public static bool Process(this TimerSpeedUp speedUpTimer, Action? handleAccept, Func<Task>? handleGo)
    {
        if (speedUpTimer is { Timer: not null, IsCompleted: false })
        {
            var cost = speedUpTimer.GetCost();
            var isPaid = GameManager.GameArea.Inventory.ContainsItemAmount(cost)
                && GameManager.Instance.StateProcessor.Update(new GameAreaTimer.Skip(speedUpTimer)) is not null;
            if (!isPaid)
            {
                NotEnoughResourcesPopup.TryOpenVoid(new(new ItemArray(cost), handleGo, funcGo: null), force: false);
                return false;
            }
        }
        handleAccept?.Invoke();
        return true;
    }
}
