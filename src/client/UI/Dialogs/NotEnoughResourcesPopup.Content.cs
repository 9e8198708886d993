using Game.Managers;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Game.UI.Dialogs;

public sealed partial class NotEnoughResourcesPopup
{
    /// <summary>The items that the player lacks for a price. Missing premium currency is listed alone, and so are missing coins.</summary>
    public sealed class Content
    {
        private readonly Func<Task>? _funcAccept, _funcGo;

        /// <param name="resources">The whole price.</param>
        /// <param name="funcAccept">Does what the player wanted, once the missing items have been bought.</param>
        /// <param name="funcGo">Runs when the player goes to another screen instead of buying the items.</param>
        public Content(IEnumerable<ItemAmount?> resources, Func<Task>? funcAccept, Func<Task>? funcGo)
        {
            (_funcAccept, _funcGo) = (funcAccept, funcGo);
            var config = GameManager.GameArea.Config;
            Resources = ParseResources(resources, GameManager.GameArea);
            var only = Resources is [var entry] ? entry.Item : null;
            (IsCoinResource, IsPremiumResource) = (only == config.CoinItem, only == config.PremiumItem);
            var (header, description) =
                IsCoinResource ? ("ui.mb.h.not.enough.coins", "ui.mb.t.not.enough.coins")
                : IsPremiumResource ? ("ui.mb.h.not.enough.premium", "ui.mb.t.not.enough.premium")
                : only == config.FoodItem ? ("ui.mb.h.not.enough.food", "ui.mb.t.nofood")
                : only == config.PearlsItem ? ("ui.mb.h.not.enough.pearls", "ui.mb.t.not.enough.pearls")
                : ("ui.mb.h.not.enough", "ui.mb.t.noresources");
            (Header, Description) = (TextParams.Format(header), TextParams.Format(description));
        }

        /// <summary>
        /// The items that the player lacks. Premium currency is listed with the missing amount, all others with the full price.
        /// </summary>
        public IReadOnlyItemArray Resources { get; }
        public TextParams Header { get; }
        public TextParams Description { get; }
        public bool IsCoinResource { get; }
        public bool IsPremiumResource { get; }

        public Task HandleAccept() => _funcAccept?.Invoke() ?? Task.CompletedTask;
        public Task HandleGo() => _funcGo?.Invoke() ?? Task.CompletedTask;

        /// <summary>Called before the shop opens. If the caller has passed no funcGo, its funcAccept runs instead.</summary>
        internal Task HandleGoForPremium() => _funcGo is null ? HandleAccept() : HandleGo();

        private static ItemArray ParseResources(IEnumerable<ItemAmount?> resources, GameAreaState gameArea)
        {
            var (inventory, config) = (gameArea.Inventory, gameArea.Config);
            var price = new ItemArray();
            price.SafeMerge(resources);
            var missingPremium = price.GetAmount(config.PremiumItem) - inventory.Items.GetAmount(config.PremiumItem);
            if (missingPremium > 0) return new(new ItemAmount(config.PremiumItem, missingPremium));

            var lacking = new ItemArray();
            foreach (var entry in price)
            {
                if (entry.Item!.ItemCategory != ItemCategory.Currency) Log.Error($"Buying item ({entry.Item.Name}) is not supported.");
                else if (!inventory.ContainsItemAmount(entry)) lacking.Add(entry);
            }
            return lacking.FirstOrDefault(entry => entry.Item == config.CoinItem) is { } coins ? new(coins) : lacking;
        }
    }
}
