using Shared.Assets;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.Platform.Messages;
using Shared.Requirements;

namespace Shared.GameArea;

/// <content>Requirements and payments.</content>
public partial class GameAreaState
{
    /// <summary>Whether all requirements are met and the price can be paid.</summary>
    /// <param name="result">Collects all reasons for a refusal. If null, the check stops at the first requirement that isn't met.</param>
    public bool CheckRequirements(
        IEnumerable<Requirement>? requirements = null,
        IReadOnlyItemArray? price = null,
        RequirementResult? result = null,
        RequirementContext? context = null)
    {
        context ??= new();
        context.GameArea = this;
        var met = result is null
            ? requirements?.All(requirement => requirement.Evaluate(context, null)) ?? true
            : requirements.AreRequirementsMet(context, result);

        var canPurchase = Inventory.ContainsItemsArray(price);
        if (!canPurchase) result?.AddMessage(TextParams.Format("tmp.no.resource.msg", price!));
        result?.AddPrice(price, canPurchase);
        return met && canPurchase;
    }

    /// <summary>Checks the requirement after each command. When it is met, runs the action, and stops checking.</summary>
    public void AfterMeeting(Requirement requirement, Action action)
    {
        Action stop = null!;
        stop = Dispatcher.Listen<Command>(_ =>
        {
            if (!CheckRequirements([requirement])) return;
            stop();
            action();
        });
    }

    /// <summary>Takes the price from the inventory, and returns false if the player can't pay it. A null price needs no payment.</summary>
    public bool TryPurchase(IReadOnlyItemArray? price, ItemSourceType sourceType, string? senderObject)
    {
        if (price is null) return true;
        if (!Inventory.ContainsItemsArray(price)) return false;
        if (!Inventory.RemoveItems(price, sourceType, senderObject)) throw new InvalidOperationException("Failed to remove items!");
        return true;
    }

    /// <summary>
    /// Takes the price from the inventory and adds the rewards. Returns false if the player can't pay. With a null price, returns true but
    /// adds nothing.
    /// </summary>
    public bool TryPurchase(IReadOnlyItemArray? price, IReadOnlyItemArray? rewards, ItemSourceType sourceType, string? senderObject)
    {
        if (!TryPurchase(price, sourceType, senderObject)) return false;
        if (price is not null && rewards is not null) Inventory.AddItems(rewards, sourceType, senderObject);
        return true;
    }
}
