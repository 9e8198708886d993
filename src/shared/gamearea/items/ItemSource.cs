namespace Shared.GameArea.Items;

/// <summary>Why the inventory changed, and what caused it: a model, a store product, a command, a timer.</summary>
public readonly record struct ItemSource(ItemSourceType SourceType, string? SenderObject);
