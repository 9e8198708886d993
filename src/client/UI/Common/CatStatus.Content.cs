using Game.Assets;
using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

public sealed partial class CatStatus
{
    /// <summary>
    /// A snapshot of what the player has: the cat itself, some of its tokens or an offer for them. Used by all screens that show cats.
    /// </summary>
    public sealed class Content
    {
        /// <summary>Creates the content of a slot without a cat.</summary>
        public Content() : this(null, null, 0, false) { }

        public Content(Cat? cat, CatData? model, long inventoryTokens, bool hasOffer)
        {
            (Cat, Model, InventoryTokens, HasOffer) = (cat, model ?? cat?.Data, inventoryTokens, hasOffer);
            UiRaritySettings = Rarities.GetVisual(Model?.Rarity.Name ?? nameof(CatRarityName.Locked));
            CanBeUpgrade = cat is not null && (cat.Level.CanFeed() || cat.Skills.HasUpgradableSkill());
        }

        public Cat? Cat { get; }
        public CatData? Model { get; }
        public long InventoryTokens { get; }

        /// <summary>Whether the shop sells the cat's tokens today.</summary>
        public bool HasOffer { get; }
        public RaritySettings UiRaritySettings { get; }
        public bool CanBeUpgrade { get; }

        public bool IsSummoned => Cat is not null;
        public bool CanBeSummoned => !IsSummoned && (HasOffer || InventoryTokens >= Model?.Purchase.Amount);

        /// <summary>Whether the player has neither the cat, nor any of its tokens, nor an offer for them.</summary>
        public bool IsUnknown => !IsSummoned && !HasOffer && InventoryTokens == 0;
        public float TokenProgress => Ratio(InventoryTokens, Model?.Purchase.Amount ?? 0);
        public Sprite? CatBackgroundIcon => (IsSummoned || Model is null ? UiRaritySettings : Rarities.Default).CatBackgroundIcon;

        public long EnergyCurrent => Cat?.Energy.Value ?? 0;
        public long EnergyTotal => Cat?.Energy.Total ?? 0;
        public float EnergyProcess => Ratio(EnergyCurrent, EnergyTotal);

        private static CatRaritySettings Rarities => GameManager.UiSettings.CatRaritySettings;

        public Material? GetGrayMaterial() => UiSettings.GetGrayscaleMaterial(!IsSummoned);

        private static float Ratio(long part, long whole) => whole > 0 ? Math.Min(1, (float)part / whole) : 0;
    }
}
