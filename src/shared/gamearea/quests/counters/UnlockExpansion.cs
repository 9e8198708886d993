/*
 * Setup stores the expansion to wait for. Activate then completes the counter by setting Value to
 * Target, either at once or when a matching Expansion.Unlock message arrives.
 */
using System.Globalization;
using Game.Protobuf;
using Shared.GameArea.Area;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Waits until an expansion is unlocked.</summary>
[ProtoContract(335)]
[ProtoInclude(113)]
public sealed class UnlockExpansion : QuestCounter
{
    [ProtoMember(1)] public ExpansionData Model { get; private set; }

    public override void Activate()
    {
        Listen<Expansion.Unlock>(unlock =>
        {
            if (unlock.Expansion.Data == Model) Value = Target;
        });
        // The listener only reacts to later messages, so an expansion that was unlocked before
        // activation has to be found here.
        if (GameArea.ExpansionManager.GetExpansionById(Model.ExpansionId) is { IsUnlocked: true }) Value = Target;
    }

    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) =>
        Model = GetData<ExpansionData>(ParamType.Model, parameters)!;

    protected override void AddReplacement(Dictionary<string, object?> replacements) =>
        replacements[ReplacementValue] = Model.ExpansionId.ToString(CultureInfo.InvariantCulture);
}
