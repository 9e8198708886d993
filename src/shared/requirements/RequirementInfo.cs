using Shared.Assets;

namespace Shared.Requirements;

/// <summary>One reason against something: a requirement that failed, or a plain message without one.</summary>
public readonly record struct RequirementInfo(Requirement? Requirement, TextParams Text)
{
    public bool IsEmpty => Requirement is null;
}
