using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Utilities;

namespace Shared.GameArea;

/// <summary>The price of completing a timer immediately.</summary>
public readonly record struct TimerSpeedUp(GameAreaTimer? Timer)
{
    private const string NumericTextId = "ui.subst.simple";
    private const string FreeTextId = "ui.word.free";

    public bool IsCompleted => Timer is { IsCompleted: true };

    public ItemAmount GetCost() => Timer is { IsActive: true } ? new(Timer.GameArea.Config.PremiumItem, GetCostAmount()) : ItemAmount.None;

    /// <summary>Returns the cost without creating an object, for screens that ask in every frame.</summary>
    public long GetCostAmount() => Timer is { IsActive: true }
        ? MathExtension.MultiplyAndRound(Timer.GameArea.Config.PremiumExchangeModel.PerHour, Timer.RemainingTime.TotalHours, 1000)
        : 0;

    public (ItemAmount Cost, TextParams Text) GetCostWithText()
    {
        var cost = GetCost();
        return (cost, cost.Amount == 0 ? TextParams.Format(FreeTextId) : TextParams.Format(NumericTextId, "0", cost.Amount));
    }
}
