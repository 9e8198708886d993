using Shared.Assets;
using Shared.GameArea.Items;

namespace Shared.Requirements;

/// <summary>
/// Whether something may be done, and every reason why not.
/// A requirement that fails without a reason isn't recorded here: look at the return value of the check, too.
/// </summary>
public sealed class RequirementResult
{
    private readonly List<RequirementInfo> _infos = [];

    /// <summary>Whether no requirement has failed and the price can be paid.</summary>
    public bool IsSuccess { get; private set; } = true;

    /// <summary>Whether no requirement has failed. Doesn't depend on the price.</summary>
    public bool IsRequirementsSuccess { get; private set; } = true;

    public bool CanPurchase { get; private set; } = true;
    public IReadOnlyItemArray? Price { get; private set; }
    public IReadOnlyList<RequirementInfo> RequirementInfos => _infos;

    public void AddRequirement(Requirement requirement, TextParams text)
    {
        IsSuccess = IsRequirementsSuccess = false;
        _infos.Add(new(requirement, text));
    }

    public void AddMessage(TextParams text)
    {
        IsSuccess = false;
        _infos.Add(new(null, text));
    }

    public void AddPrice(IReadOnlyItemArray? price, bool canPurchase)
    {
        Price = price;
        CanPurchase = canPurchase;
        IsSuccess &= canPurchase;
    }

    /// <summary>Returns the first reason, or an empty one if there is none.</summary>
    public RequirementInfo GetError() => _infos.FirstOrDefault();
    public TextParams GetErrorText() => GetError().Text;

    public List<RequirementInfo> GetRequirements() => _infos.FindAll(info => !info.IsEmpty);
    public T? GetRequirement<T>() where T : Requirement => _infos.Select(info => info.Requirement).OfType<T>().FirstOrDefault();

    public override string ToString() => IsSuccess ? "Success" : $"Error:{GetErrorText()}";
}
