using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Utilities;

namespace Shared.GameArea;

/// <summary>Queries about a town, for rules and screens. They don't change the town.</summary>
public static partial class GameAreaStateExtension
{
    extension(GameAreaState gameArea)
    {
        public Cat? GetCat(CatData catModel) => gameArea.Cats.FirstOrDefault(cat => cat.Data == catModel);
        public Cat? GetCatByRarity(int rarityId) => gameArea.Cats.FirstOrDefault(cat => cat.Data.Rarity.Id == rarityId);
        public CatData? GetCatModel(Item tokenItem) => Array.Find(gameArea.Config.Cats, cat => cat.Purchase.Item == tokenItem);

        public bool IsCatSummoned(CatData? catModel) => catModel is not null && gameArea.GetCat(catModel) is not null;
        public bool IsCatSummoned(Item tokenItem) => gameArea.IsCatSummoned(gameArea.GetCatModel(tokenItem));

        /// <summary>Whether one of the shop's special packs contains the cat's token.</summary>
        public bool IsStarterPackCat(CatData catModel) =>
            catModel.Purchase.Item is { } token && gameArea.PurchaseManager.IapPackModels.Any(pack => pack.Items.Contains(token));

        public bool CatCanBeSummoned(CatData catModel) =>
            !gameArea.IsCatSummoned(catModel) && gameArea.Inventory.ContainsItemAmount(catModel.Purchase);

        public bool CatCanBeSummoned(ItemArray? items) => items?.Any(item => gameArea.CatCanBeSummoned(item)) ?? false;

        /// <summary>Whether the player has enough of this token to summon its cat. The given amount doesn't matter.</summary>
        public bool CatCanBeSummoned(ItemAmount? token) =>
            token?.Item is { ItemCategory: ItemCategory.Token } item
            && gameArea.GetCatModel(item) is { } catModel
            && gameArea.CatCanBeSummoned(catModel);

        /// <summary>
        /// Returns the decorations whose name starts with the prefix. Without a prefix, returns all that don't stand on a locked expansion.
        /// </summary>
        public IEnumerable<Building> GetDecoration(string? modelNamePrefix) =>
            gameArea.Buildings.Where(building => building.Item.ItemCategory == ItemCategory.Decoration
                && (string.IsNullOrEmpty(modelNamePrefix)
                    ? !building.IsBlocked
                    : building.Item.Name.StartsWith(modelNamePrefix, StringComparison.Ordinal)));

#pragma warning disable RS0030 // These picks need no seed: the server never repeats them, because the caller sends or stores the result.
        /// <summary>Returns a random item for which a cat can ask.</summary>
        public Item? SelectRandomItem(ItemCategory category, IEnumerable<Item>? preferableItems) =>
            preferableItems?.RandomOrDefault() ?? gameArea.Config.Items.RandomOrDefault(item => item.ItemCategory == category);

        /// <summary>Returns a random item that the player owns and for which a cat can ask.</summary>
        public Item? SelectRandomExistItem(ItemCategory category, string? name, IEnumerable<Item>? preferableItems) =>
            (preferableItems is null
                ? gameArea.GetExistItems(category, name)
                : gameArea.GetExistItems().Where(preferableItems.Contains)).RandomOrDefault();
#pragma warning restore RS0030

        /// <summary>The player's items of a category, or only the one with this name.</summary>
        public IEnumerable<Item> GetExistItems(ItemCategory category, string? name) =>
            gameArea.GetExistItems().Where(item => item.ItemCategory == category && (string.IsNullOrEmpty(name) || item.Name == name));

        private IEnumerable<Item> GetExistItems() =>
            gameArea.Inventory.Items.Where(held => held.Amount > 0).Select(held => held.Item).OfType<Item>();
    }
}
