namespace Shared.GameArea.Items;

/// <summary>Chooses the item that a cat asks for.</summary>
public interface IItemSelectPolicy
{
    Item? SelectItem(GameAreaState gameArea, IEnumerable<Item>? preferableItems);
}
