using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Items;

/// <summary>Anything a player can own, pay or win.</summary>
public interface Item : Model
{
    SpriteRef Icon { get; set; }
    TextId TitleID { get; set; }
    TextId DescriptionID { get; set; }
    int MaxInventoryAmount { get; set; }
    ItemCategory ItemCategory { get; set; }
    ItemAmount? SellPrice { get; set; }
}
