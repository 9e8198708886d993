/*
 * Finds the town's state of a quest by its design data and checks whether it was collected.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Quests;

namespace Shared.Requirements;

/// <summary>Requires that the reward of a quest was collected.</summary>
[ProtoContract(271)]
[ProtoInclude(106)]
public class QuestRequirement : Requirement
{
    [ProtoMember(1)] private QuestData _questModel;

    public QuestData QuestModel => _questModel;

    /// <summary>
    /// A quest that is finished but not collected still fails, and so does a null from the lookup.
    /// </summary>
    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town
        && Verdict(
            town.Quests.GetQuest(_questModel) is { IsCollected: true },
            result, TextParams.Format("req.quest", "id", _questModel.TitleID));
}
