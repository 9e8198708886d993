using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Measures how full a storage is, in per cent.</summary>
[ProtoContract(332)]
[ProtoInclude(109)]
public sealed class HaveResource : QuestCounter
{
    /// <summary>The kind of building that stores the resource.</summary>
    [ProtoMember(1)] public BuildingItem Model { get; private set; }

    public override bool IsPossible => GameArea.Buildings.GetBuildingCount(Model) > 0;

    public override void Update() => Value = GetFillPercentage();

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) =>
        Model = GetData<BuildingItem>(ParamType.Model, parameters)!;

    protected override void AddReplacement(Dictionary<string, object?> replacements) => replacements[ReplacementModel] = Model.TitleID;

    /// <remarks>In single precision, a percentage can be slightly too low: the tolerance keeps it from just missing the target.</remarks>
    private long GetFillPercentage()
    {
        var held = GameArea.Inventory.GetItemAmount(Model.ResourceItem!).Amount;
        if (held == 0) return 0;            // Without a storage, the limit is 0, too, and 0 / 0 would give NaN.
        var percentage = held / (float)GameArea.Inventory.GetLimit(Model.ResourceItem!) * 100f;
        return percentage + 0.0001f > Target ? Target : (long)percentage;
    }
}
