namespace Game.UI.Main;

/// <summary>A reward on its way to the counters.</summary>
public readonly record struct DeliveringItems
{
    public DeliveringItems(Task resourcesDelivered, Task tokensDelivered, bool dropPopupChain)
    {
        ResourcesDelivered = resourcesDelivered;
        AllDelivered = Task.WhenAll(resourcesDelivered, tokensDelivered);
        DropPopupChain = dropPopupChain;
    }

    public static DeliveringItems Empty { get; } = new(Task.CompletedTask, Task.CompletedTask, dropPopupChain: false);

    /// <summary>Every icon has landed.</summary>
    public Task ResourcesDelivered { get; }

    /// <summary>Every icon has landed, and the token popup has been asked for if there were cat tokens.</summary>
    public Task AllDelivered { get; }

    /// <summary>One of the tokens completes a cat, so its summon opens next, and not the previous screen.</summary>
    public bool DropPopupChain { get; }
}
