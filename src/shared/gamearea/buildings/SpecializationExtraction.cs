using Game.Protobuf;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Shared.GameArea.Buildings;

/// <summary>Makes a resource, hour by hour, until the player collects it.</summary>
/// <remarks>
/// The amount is calculated from the time since production last started over. Before the income changes, the whole units
/// are put into the store and production starts over: the fraction is lost.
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

    /// <summary>Nothing is made while the building itself is being built.</summary>
    public double ElapsedHours =>
        Building.State.IsUnderInitialConstruction ? 0 : (GameArea.CurrentTime - _startProductionTime).TotalHours;

    /// <summary>What was made since production last started over, whether there was room for it or not.</summary>
    public double ExtractedAmountTotal => ElapsedHours * IncomePerHour;

    public double ExtractedAmount => Math.Min(ResourceCapacity, ExtractedAmountTotal + _storage);
    public bool IsExtractionFinished => ExtractedAmountTotal + _storage >= ResourceCapacity;
    public bool CanCollect => ExtractedAmount > 0;

    /// <summary>The building notifies the player once a sixtieth of its capacity is filled.</summary>
    public double ShowNotificationResourceAmount => ResourceCapacity / 60.0;
    public bool CanShowNotification => ExtractedAmount >= ShowNotificationResourceAmount;

    public float Progress => (float)Math.Clamp(ExtractedAmount / ResourceCapacity, 0, 1);

    /// <summary>Only whole units can be collected.</summary>
    public bool HasWholePiece => ExtractedAmount >= 1;

    public ItemAmount GetExtractedResource() =>
        HasWholePiece ? new(Building.Item.ResourceItem, (long)ExtractedAmount) : ItemAmount.None;

    internal override void HandleUpgradeCompleted() => StartOver((long)ExtractedAmount);

    /// <summary>Handycats help where materials are made, bakers everywhere else.</summary>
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
