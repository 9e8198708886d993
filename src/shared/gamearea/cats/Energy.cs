using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>The energy that a cat uses up on treasure hunts. It is restored second by second while the cat is at home.</summary>
[ProtoContract(123)]
public sealed class Energy
{
    private static readonly TimeSpan _never = TimeSpan.FromDays(3650);

    public Energy()
    {
    }

    public Energy(Cat cat)
    {
        _unitRef = cat;
        StartRestoration();
    }

    [ProtoMember(1)] private UnitRef<Cat> _unitRef;

    /// <summary>The missing energy when the restoration began.</summary>
    [ProtoMember(2)] private long _energyLost;
    [ProtoMember(3)] private DateTime _startRestorationTime;

    /// <summary>The town's bonus to the energy per hour, as it was when bonuses were last calculated.</summary>
    [ProtoMember(4)] private long _restorationEnergyBonus;

    public long Value => Math.Max(0, Total - Lost);
    public long Total => Cat.Level.MaxEnergy;

    /// <summary>The energy that is missing now. No energy is restored during a treasure hunt.</summary>
    public long Lost => Cat.IsInTreasureHunting ? _energyLost : Math.Max(0, (long)(_energyLost - Restored));

    /// <remarks>Multiplies before dividing: the other order rounds differently in the last second of an hour.</remarks>
    public double Restored => EnergyRestoration * Cat.GameArea.GetSecondsSince(_startRestorationTime) / 3600;

    /// <summary>The energy that is restored per hour.</summary>
    public double EnergyRestoration => Cat.Level.RestoreEnergyPerHour + _restorationEnergyBonus;

    /// <summary>The time until the cat has all its energy, at most ten years.</summary>
    public TimeSpan RestorationRemainTime => Lost == 0
        ? TimeSpan.Zero
        : TimeSpan.FromHours(Math.Clamp((_energyLost - Restored) / EnergyRestoration, 0, _never.TotalHours));

    private Cat Cat => _unitRef.Unit;

    internal void SpendEnergy(long value)
    {
        _energyLost = Math.Min(Lost + value, Total);
        StartRestoration();
    }

    internal void SetEnergy(long value)
    {
        _energyLost = Math.Max(0, Total - value);
        StartRestoration();
    }

    internal void StartRestoration() => _startRestorationTime = Cat.GameArea.CurrentTime;

    /// <summary>Uses the town's current bonus from now on. Energy that was restored so far isn't lost.</summary>
    internal void CalculateBonus()
    {
        _energyLost = Lost;
        StartRestoration();
        var town = Cat.GameArea;
        _restorationEnergyBonus = (town.Buildings.HealingTent?.State.Metrics.HealingPerHour ?? 0)
            + town.Cats.GetCats(ProfessionType.Yogi).Sum(cat => cat.Level.GetCityBonus());
    }
}
