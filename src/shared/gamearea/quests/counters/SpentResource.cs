/*
 * Finds spending by comparing the held amount at each update with that of the update before,
 * instead of listening to messages.
 */
using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts how much of an item the player spends on anything. New income doesn't lower the count.</summary>
[ProtoContract(331)]
[ProtoInclude(108)]
public sealed class SpentResource : QuestCounter
{
    /// <summary>
    /// Not saved; Activate sets it again after loading, before updates compare with it.
    /// </summary>
    private long _initialAmount;

    [ProtoMember(1)] public Item Model { get; private set; }
    [ProtoMember(2)] private bool _activated;

    private long HeldAmount => GameArea.Inventory.GetItemAmount(Model).Amount;

    public override void Reset() => _activated = false;

    public override void Activate()
    {
        // The saved flag keeps loading from scaling the target again; Reset clears it for the next
        // run.
        if (!_activated && Model is not null) ScaleTarget(Model);
        _activated = true;
        _initialAmount = HeldAmount;
    }

    public override void Update()
    {
        var (before, now) = (_initialAmount, HeldAmount);
        // Follows gains as well: with 100, 150 and then 120 held, the last update adds 30.
        _initialAmount = now;
        if (now < before) Value += before - now;
    }

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) => Model = GetData<Item>(ParamType.Model, parameters)!;

    protected override void AddReplacement(Dictionary<string, object?> replacements) => replacements[ReplacementModel] = Model.TitleID;
}
