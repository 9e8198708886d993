using Game.Protobuf;

namespace Shared.Requirements;

/// <summary>Requires one successful treasure hunt fewer than the number in the design data: 3 is met after two hunts.</summary>
[ProtoContract(364)]
[ProtoInclude(109)]
public class ThGamesPlayedRequirement : Requirement
{
    [ProtoMember(1)] private int _gamesPlayed;

    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town && town.TreasureHunting.GamesPlayed + 1 >= _gamesPlayed;
}
