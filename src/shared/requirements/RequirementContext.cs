using Shared.GameArea;
using Shared.GameArea.Cats;

namespace Shared.Requirements;

/// <summary>What a requirement is evaluated for.</summary>
public sealed class RequirementContext
{
    public GameAreaState? GameArea { get; set; }

    /// <summary>The cat that conditions on cats are about; when there is none, they pick one and leave it here for the next.</summary>
    public Cat? Cat { get; set; }
}
