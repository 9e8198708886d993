using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Utilities;

namespace Shared.GameArea;

/// <summary>What it costs not to wait for a timer.</summary>
public readonly record struct TimerSpeedUp(GameAreaTimer? Timer)
{
    private const string NumericTextId = "ui.subst.simple";
    private const string FreeTextId = "ui.word.free";

    public bool IsCompleted => Timer is { IsCompleted: true };

    public ItemAmount GetCost()
    {
        if (Timer is not { IsActive: true }) return ItemAmount.None;
        var config = Timer.GameArea.Config;
        var amount = MathExtension.MultiplyAndRound(config.PremiumExchangeModel.PerHour, Timer.RemainingTime.TotalHours, 1000);
        return new ItemAmount(config.PremiumItem, amount);
    }

    public (ItemAmount Cost, TextParams Text) GetCostWithText()
    {
        var cost = GetCost();
        return (cost, cost.Amount == 0 ? TextParams.Format(FreeTextId) : TextParams.Format(NumericTextId, "0", cost.Amount));
    }
}
