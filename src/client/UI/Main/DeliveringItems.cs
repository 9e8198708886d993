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

    /// <summary>Completes when every icon has landed.</summary>
    public Task ResourcesDelivered { get; }

    /// <summary>Completes when every icon has landed and, if there were cat tokens, their popup has been requested.</summary>
    public Task AllDelivered { get; }

    /// <summary>Whether the tokens complete a cat. The cat's summon then opens next, and not the previous screen.</summary>
    public bool DropPopupChain { get; }
}
