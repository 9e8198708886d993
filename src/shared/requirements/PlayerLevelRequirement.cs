/*
 * Compares the level in the town's current level data with the required one, inclusively: if 5 is
 * required, 5 passes and 4 adds the reason.
 */
using Game.Protobuf;
using Shared.Assets;

namespace Shared.Requirements;

/// <summary>Requires that the player has reached a level.</summary>
[ProtoContract(24)]
[ProtoInclude(100)]
public class PlayerLevelRequirement : Requirement
{
    [ProtoMember(1)] private int _level;

    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town
        && Verdict(town.CurrentLevelData.Level >= _level, result, TextParams.Format("requirement.level", "level", _level));
}
