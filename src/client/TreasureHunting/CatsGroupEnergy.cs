/*
 * Keeps an energy balance that spending lowers and restoring raises, plus a flag by which a reader
 * can poll for changes. Reset has to come first: until then the maximum is zero, so restored
 * points are lost.
 */
using Shared.Platform.Logger;

namespace Game.TreasureHunting;

/// <summary>
/// The energy that the team shares for digging. After the win, <see cref="TotalEnergySpent"/> and <see cref="IsEnergyBought"/> don't change
/// any more.
/// </summary>
public sealed class CatsGroupEnergy
{
    private bool _isDirty;
    private bool _isWin;

    public long MaxEnergy { get; private set; }
    public long Energy { get; private set; }
    public long TotalEnergySpent { get; private set; }
    public bool IsEnergyBought { get; private set; }

    public void Reset(ThDataProvider dataProvider) => Reset(dataProvider.EnergyAtStart, dataProvider.MaxEnergyAtStart);

    public void Reset(long energy, long maxEnergy)
    {
        (Energy, MaxEnergy, TotalEnergySpent) = (energy, maxEnergy, 0);
        IsEnergyBought = _isWin = false;
        _isDirty = true;
    }

    public bool CanSpend(long requestedEnergy) => Energy >= requestedEnergy;

    public void ToSpend(long requestedEnergy)
    {
        if (!CanSpend(requestedEnergy))
        {
            Log.Error($"Cannot spend requested energy. Requested: {requestedEnergy}, exists: {Energy}");
            return;
        }
        // After the win the balance still falls; only the total stands still.
        if (!_isWin) TotalEnergySpent += requestedEnergy;
        Energy -= requestedEnergy;
        _isDirty = true;
    }

    public void NotifyWin() => _isWin = true;

    public void RestoreEnergy(long points)
    {
        // Counts as bought even if the balance was already full and nothing is gained.
        if (!_isWin) IsEnergyBought = true;
        // Points above the maximum are lost: 90 of 100 plus 30 gives 100.
        Energy = Math.Min(MaxEnergy, Energy + points);
        _isDirty = true;
    }

    /// <summary>Whether the energy changed since the last call.</summary>
    public bool IsDirty()
    {
        // Reading clears the flag, so a second reader would miss the change.
        var wasDirty = _isDirty;
        _isDirty = false;
        return wasDirty;
    }
}
