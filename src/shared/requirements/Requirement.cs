using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea;
using Shared.Models;
using Shared.Platform.Logger;

namespace Shared.Requirements;

/// <summary>A condition in the design data. Evaluating it doesn't change the game.</summary>
[ProtoContract(22)]
public abstract class Requirement : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>Whether the requirement is met. If not, most kinds add the reason to the result.</summary>
    public abstract bool Evaluate(RequirementContext context, RequirementResult? result);

    /// <summary>Returns the town to check. If there is none, logs an error and returns null: the requirement isn't met.</summary>
    protected static GameAreaState? TownOf(RequirementContext context)
    {
        if (context.GameArea is null) Log.Error(new ArgumentException("Validation context is not GameAreaState"));
        return context.GameArea;
    }

    /// <summary>Returns whether the requirement is met. If not, adds the reason to the result.</summary>
    protected bool Verdict(bool holds, RequirementResult? result, TextParams reason)
    {
        if (!holds) result?.AddRequirement(this, reason);
        return holds;
    }
}
