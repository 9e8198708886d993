/*
 * Adds the command that trades premium currency for the tokens of an offer's cat. Check validates
 * the offer and works out the price, and Execute then takes that price and gives the tokens.
 * Execute needs a successful Check on the same object first, because the price is passed between
 * them in a field.
 */
using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Items;

namespace Shared.GameArea.Offers;

public sealed partial class OffersManager
{
    /// <summary>Buys an offer. The player can buy it again until the offer's cat is in the town.</summary>
    [ProtoContract(340)]
    [ProtoInclude(456)]
    public class Purchase : Command
    {
        /// <summary>
        /// Set by Check and not serialized, so it is worked out again wherever the command is run.
        /// </summary>
        private ItemAmount _premium;

        public Purchase()
        {
        }

        public Purchase(OfferData model) => Model = model;

        [ProtoMember(1)] public OfferData Model { get; private set; }

        /// <summary>The tokens that were bought.</summary>
        public IReadOnlyItemArray Reward { get; private set; }

        protected override bool Check()
        {
            if (Model is null) throw new InvalidOperationException("Purchase offer is impossible. Model is null");
            var offers = GameArea.OffersManager;
            if (!offers.IsActivated) throw Refusal("Offers is not initialized.");
            if (!offers.Offers.Contains(Model)) throw Refusal("Offer is not active or purchased.");
            _premium = offers.GetDiscountPrice(Model);
            // Returns true or throws, so a failed check always carries its reason.
            return GameArea.Inventory.ContainsItemAmount(_premium) ? true : throw Refusal($"Not enough premium ({_premium})");
        }

        protected override void Execute()
        {
            var tokens = Model.CatModel.Purchase;
            GameArea.Inventory.RemoveItem(_premium, ItemSourceType.PurchaseSummonOffer, Model.Name);
            GameArea.Inventory.AddItem(tokens, ItemSourceType.PurchaseSummonOffer, Model.Name);
            Reward = new ItemArray(tokens);
        }

        /// <summary>
        /// Reads Model.Name, so it must not be used before Check has ruled out a null Model.
        /// </summary>
        private InvalidOperationException Refusal(string reason) => new($"Cannot purchase ({Model.Name}). {reason}");
    }
}
