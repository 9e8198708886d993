using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea;
using Shared.Models;
using Shared.Platform.Logger;

namespace Shared.Requirements;

/// <summary>A condition of the design data. Asking changes nothing in the game.</summary>
[ProtoContract(22)]
public abstract class Requirement : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>Whether it holds. When it doesn't, most kinds leave the reason in the result.</summary>
    public abstract bool Evaluate(RequirementContext context, RequirementResult? result);

    /// <summary>The town that is asked about. Nothing holds without one.</summary>
    protected static GameAreaState? TownOf(RequirementContext context)
    {
        if (context.GameArea is null) Log.Error(new ArgumentException("Validation context is not GameAreaState"));
        return context.GameArea;
    }

    /// <summary>Hands the verdict on, and leaves the reason of a bad one.</summary>
    protected bool Verdict(bool holds, RequirementResult? result, TextParams reason)
    {
        if (!holds) result?.AddRequirement(this, reason);
        return holds;
    }
}
