using Game.Protobuf;

namespace Shared.Requirements;

[ProtoContract(364)]
[ProtoInclude(109)]
public class ThGamesPlayedRequirement : Requirement
{
    [ProtoMember(1)] private int _gamesPlayed;
}
