using Shared.GameArea;
using Shared.GameArea.Cats;

namespace Shared.Requirements;

/// <summary>The town, and if needed the cat, for which requirements are evaluated.</summary>
public sealed class RequirementContext
{
    public GameAreaState? GameArea { get; set; }

    /// <summary>The cat to check. If null, the first requirement for a cat chooses one, and stores it here for the others.</summary>
    public Cat? Cat { get; set; }
}
