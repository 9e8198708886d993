using Shared.Assets;

namespace Shared.Requirements;

/// <summary>One reason for a refusal: a requirement that isn't met, or just a message.</summary>
public readonly record struct RequirementInfo(Requirement? Requirement, TextParams Text)
{
    public bool IsEmpty => Requirement is null;
}
