/*
 * Looks up the expansion in the town by the id from the design data, and evaluates its state
 * there.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Area;

namespace Shared.Requirements;

/// <summary>Requires that an expansion is unlocked.</summary>
[ProtoContract(355)]
[ProtoInclude(107)]
public class ExpansionUnlockRequirement : Requirement
{
    [ProtoMember(1)] private ExpansionData _model;

    /// <summary>
    /// If the lookup gives null, the pattern fails just as for a locked expansion, with the same
    /// reason.
    /// </summary>
    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town
        && Verdict(
            town.ExpansionManager.GetExpansionById(_model.ExpansionId) is { IsUnlocked: true },
            result, TextParams.Format("requirement.expansion.unlock.", "id", _model.Name));
}
