/*
 * Reads the dungeon's availability from the context's town; without a town, the check fails before
 * Verdict, so the result gets no reason.
 */
using Game.Protobuf;
using Shared.Assets;

namespace Shared.Requirements;

/// <summary>Requires that the dungeon is unlocked.</summary>
[ProtoContract(361)]
[ProtoInclude(108)]
public class DungeonUnlockRequirement : Requirement
{
    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town
        && Verdict(town.IsDungeonAvailable, result, TextParams.Format("requirement.dungeon.unlock."));
}
