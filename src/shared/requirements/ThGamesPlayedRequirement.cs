using Game.Protobuf;

namespace Shared.Requirements;

/// <summary>Requires a number of successful treasure hunts. The next one is counted already.</summary>
[ProtoContract(364)]
[ProtoInclude(109)]
public class ThGamesPlayedRequirement : Requirement
{
    [ProtoMember(1)] private int _gamesPlayed;

    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town && town.TreasureHunting.GamesPlayed + 1 >= _gamesPlayed;
}
