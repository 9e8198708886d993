/*
 * Numbers the kinds of item; values don't combine: Currency is 3, but isn't Building (1) plus
 * Decoration (2).
 */
namespace Shared.GameArea.Items;

public enum ItemCategory
{
    None = 0,
    Building = 1,
    Decoration = 2,
    Currency = 3,
    Chest = 4,
    Token = 5,
    CatHouse = 6,
    CatPlace = 7,
    TownHall = 8,
    Extraction = 10,
    Storage = 11,
    HealingTent = 12,
    Museum = 13,
    ThPortal = 14,
    Warehouse = 15,
    Things = 16,
    ThTarget = 18,
    Special = 19,
    TrainingGround = 20,
    ExpansionUnlock = 21,
}
