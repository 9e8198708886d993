using Game.Protobuf;
using Shared.Assets;
using Shared.Utilities;

namespace Shared.Requirements;

/// <summary>Requires that a cat has reached a level: the cat in the context, or else the one with the highest level.</summary>
[ProtoContract(21)]
[ProtoInclude(103)]
public class CatLevelRequirement : Requirement
{
    [ProtoMember(1)] private int _catLevel;

    public override bool Evaluate(RequirementContext context, RequirementResult? result)
    {
        context.Cat ??= TownOf(context)?.Cats.MaxByOrDefault(cat => cat.Level.Value);
        return context.Cat is { } cat
            && Verdict(cat.Level.Value >= _catLevel, result, TextParams.Format("requirement.cat.level", "0", _catLevel));
    }
}
