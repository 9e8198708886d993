using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Shared.Requirements;

/// <summary>
/// Requires a certain building, and that it has reached a level. If the town has several of that kind, only the first one counts.
/// </summary>
[ProtoContract(23)]
[ProtoInclude(101)]
public class HaveBuildingRequirement : Requirement
{
    [ProtoMember(1)] public BuildingItem BuildingModel { get; private set; }
    [ProtoMember(2)] public int BuildingLevel { get; private set; }

    public override bool Evaluate(RequirementContext context, RequirementResult? result)
    {
        if (TownOf(context) is not { } town) return false;
        var state = town.Buildings.GetBuildingsByModel(BuildingModel).FirstOrDefault()?.State;
        if (state is { IsUnderInitialConstruction: true })
            return Verdict(false, result, TextParams.Format("requirement.building.underconstraction", "id", BuildingModel.TitleID));
        return Verdict(state?.Level >= BuildingLevel, result, BuildingLevel <= 0
            ? TextParams.Format("requirement.building", "id", BuildingModel.TitleID)
            : TextParams.Format("requirement.building.level", "id", BuildingModel.TitleID, "level", BuildingLevel));
    }
}
