using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Cats.Minigame;

/// <summary>The design data of a mini-game. There is a derived class for each kind of game.</summary>
[ProtoContract(223)]
public class MinigameData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int RelationIncrease { get; private set; }
    [ProtoMember(3)] public Requirement[] Requirements { get; set; } = [];

    /// <summary>How many seconds the cat waits for the player.</summary>
    [ProtoMember(4)] public int Lifetime { get; private set; }
    [ProtoMember(6)] public Reward Reward { get; private set; }
    [ProtoMember(7)] public int RelationMin { get; private set; }
    [ProtoMember(8)] public int RelationMax { get; private set; }
    [ProtoMember(9)] public int Cardinality { get; private set; }
    [ProtoMember(10)] public int Difficulty { get; private set; }

    /// <summary>Whether the cat's relation to the player is in the range in which the cat asks for this game.</summary>
    public bool IsActual(PlayerRelation relation) => relation.Value >= RelationMin && relation.Value <= RelationMax;
}
