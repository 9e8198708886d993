/*
 * Shows "gathered/needed" from two numbers that Setup copies out of the expansion. PrepareAmount
 * moves only the copy on and leaves the expansion alone.
 */
using Game.UI.Common;
using Game.UI.Main;
using Shared.GameArea.Area;

namespace Game.UI.Buildings;

/// <summary>Counts the items that an expansion has received, out of those that it needs.</summary>
public sealed class ThTargetCounter : UICounter, IContentSetup<Expansion>, IIndexSetup
{
    private long _currentValue, _maxValue;

    public override long CurrentValue => _currentValue;
    public override long MaxValue => _maxValue;

    public void Setup(Expansion expansion)
    {
        (_currentValue, _maxValue) = (expansion.Gathered, expansion.Data.UnlockAmount);
        Initialize(expansion.Data.UnlockItem!).Animate(0);
    }

    public void SetupName(string prefix, int index) { }

    public override void PrepareAmount(long amount)
    {
        // Added before the base call, so that CurrentValue is already new while it runs: 30 and an
        // amount of 5 give 35.
        _currentValue += amount;
        base.PrepareAmount(amount);
    }

    protected override string GetCounterText() => $"{base.GetCounterText()}/{MaxValue.FormatCounterText()}";
}
