using Game.Protobuf;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using Shared.TreasureHunting;

namespace Shared.GameArea.Quests.Counters;

/// <summary>
/// Counts coins from treasure hunts, or any other item from the buildings that produce it. Without an item, counts how often the player
/// has collected something from a building.
/// </summary>
[ProtoContract(336)]
[ProtoInclude(107)]
public sealed class CollectResource : QuestCounter
{
    [ProtoMember(1)] public Item? Model { get; private set; }
    [ProtoMember(2)] private bool _activated;

    public override void Reset() => _activated = false;

    public override void Activate()
    {
        if (!_activated && Model is not null) ScaleTarget(Model);
        _activated = true;
        if (Model is not null && Model == GameArea.Config.CoinItem) Listen<TreasureHuntingManager.FinishGame>(Count);
        else Listen<SpecializationExtraction.Collect>(Count);
    }

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) => Model = GetData<Item>(ParamType.Model, parameters);

    protected override void AddReplacement(Dictionary<string, object?> replacements) => replacements[ReplacementModel] = Model?.TitleID;

    private void Count(TreasureHuntingManager.FinishGame hunt)
    {
        if (hunt.IsSucceeded) Value += hunt.Resources.GetAmount(Model);
    }

    private void Count(SpecializationExtraction.Collect harvest)
    {
        if (Model is null) Value++;
        else if (harvest.Result.Item == Model) Value += harvest.Result.Amount;
    }
}
