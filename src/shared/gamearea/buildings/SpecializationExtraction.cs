using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

/// <summary>Produces a resource until the player collects it.</summary>
/// <remarks>
/// The amount is calculated from the time since production last started over. Before the income changes, whole units are moved to
/// <see cref="_storage"/> and production starts over. The fraction is lost.
/// </remarks>
[ProtoContract(140)]
[ProtoInclude(101)]
public sealed partial class SpecializationExtraction : Specialization
{
    public SpecializationExtraction()
    {
    }

    public SpecializationExtraction(Building building) : base(building)
    {
        _startProductionTime = GameArea.CurrentTime;
        CalculateBonus();
    }

    [ProtoMember(1)] private long _storage;
    [ProtoMember(2)] private DateTime _startProductionTime;
    [ProtoMember(3)] private long _bonusIncomePerHour;

    public long ResourceCapacity => Building.State.Metrics.ResourceCapacity;
    public long IncomePerHour => Building.State.Metrics.IncomePerHour + _bonusIncomePerHour;

    /// <summary>The hours since production last started over. 0 while the building itself is being built.</summary>
    public double ElapsedHours =>
        Building.State.IsUnderInitialConstruction ? 0 : (GameArea.CurrentTime - _startProductionTime).TotalHours;

    /// <summary>The amount produced since production last started over, even if there was no room for it.</summary>
    public double ExtractedAmountTotal => ElapsedHours * IncomePerHour;

    public double ExtractedAmount => Math.Min(ResourceCapacity, ExtractedAmountTotal + _storage);
    public bool IsExtractionFinished => ExtractedAmountTotal + _storage >= ResourceCapacity;
    public bool CanCollect => ExtractedAmount > 0;

    /// <summary>The building shows a notification from this amount on, a sixtieth of its capacity.</summary>
    public double ShowNotificationResourceAmount => ResourceCapacity / 60.0;
    public bool CanShowNotification => ExtractedAmount >= ShowNotificationResourceAmount;

    public float Progress => (float)Math.Clamp(ExtractedAmount / ResourceCapacity, 0, 1);

    /// <summary>Whether the building has produced at least one whole unit. Only whole units can be collected.</summary>
    public bool HasWholePiece => ExtractedAmount >= 1;

    public ItemAmount GetExtractedResource() =>
        HasWholePiece ? new(Building.Item.ResourceItem, (long)ExtractedAmount) : ItemAmount.None;

    internal override void HandleUpgradeCompleted() => StartOver((long)ExtractedAmount);

    /// <summary>Calculates the bonus of the town's cats: handycats help where materials are produced, and bakers everywhere else.</summary>
    internal override void CalculateBonus()
    {
        StartOver((long)ExtractedAmount);
        var helpers = Building.Item.ResourceItem == GameArea.Config.MaterialsItem ? ProfessionType.Handycat : ProfessionType.Baker;
        _bonusIncomePerHour = GameArea.Cats.GetCats(helpers).Sum(cat => cat.Level.GetCityBonus());
    }

    [ProtoDeserialized]
    protected override void Initialize() => base.Initialize();

    private void StartOver(long storage)
    {
        _storage = storage;
        _startProductionTime = GameArea.CurrentTime;
    }
}
