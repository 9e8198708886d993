/*
 * Prepare turns the mode into an Offer, which holds the price, the speaker, the texts and the
 * purchase to run, and the rest of the popup works only from that offer. Accepting closes the
 * popup and runs the purchase, at once or by way of BuyPremiumPopup if the player has too little
 * premium currency. Refusing closes it and, on a board, leads on to LeaveGame. The purchases first
 * update the game state through Processor, and then pass the energy on to the running game.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Common;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Game;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using Shared.Utilities;
using Util;

namespace Game.UI.TreasureHunting;

/// <summary>Sells energy for premium currency. On a board, a player who refuses is then asked whether to leave.</summary>
[Popup(nameof(ThEnergyPopup))]
public sealed class ThEnergyPopup : Popup
{
    [SceneField] private Image _speaker = null!;
    [SceneField] private LText _headerLabel = null!;
    [SceneField] private LText _descriptionLabel = null!;
    [SceneField] private LText _youHaveLabel = null!;
    [SceneField] private ButtonWithItemsView _restoreButton = null!;

    /// <summary>
    /// Has to be set before Open, because OnOpen and OnFrameUpdate read it without a check for
    /// null.
    /// </summary>
    private Offer _offer = null!;

    public enum Mode { TreasureHunting, Dungeon, DungeonSelectTeam }

    private static TreasureHuntingGame Manager => GameManager.Instance.TreasureHuntingGame;
    private static ThDungeonManager Dungeon => GameManager.GameArea.ThDungeon;

    /// <summary>Whether there is nothing to buy. The dungeon's free refill may come while the player is thinking the offer over.</summary>
    private static bool IsEnergyFull => Manager.IsRunning
        ? Manager.Energy.Energy == Manager.Energy.MaxEnergy
        : Dungeon.Energy == Dungeon.Config.Energy;

    /// <summary>Null if the game was destroyed before a purchase in the store came to its end.</summary>
    private static IGameStateProcessor? Processor => GameManager.Instance?.StateProcessor;

    public static async Task<ThEnergyPopup> TryOpen(Mode mode)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThEnergyPopup>(UIManager.Layers.Treasure);
        // Prepared after the popup has been added, so the price is based on the energy at that
        // moment and not at the call.
        popup._offer = Prepare(mode);
        popup.Open();
        return popup;
    }

    public static async Task OpenForDebug() =>
        (await GameManager.Instance.UI.AddPopup<ThEnergyPopup>(UIManager.Layers.Treasure)).DebugOpen();

    public override void DebugOpen()
    {
        var config = GameManager.GameArea.Config;
        var price = new ItemAmount(config.PremiumItem, Luck.Dice.Next(15, 99));
        // Without a purchase, accepting only closes the popup and OnFrameUpdate doesn't close it
        // at full energy. IsOnBoard is false so that refusing doesn't try to leave a game.
        _offer = new(price, config.Cats.RandomOrDefault()?.Icon.Load(), Purchase: null) { IsOnBoard = false };
        Open();
    }

    public async Task HandleAcceptClick()
    {
        if (IsClosing) return;
        // Keeps this offer for the steps after the await, whatever happens to the field while the
        // popup closes.
        var offer = _offer;
        await Close();
        if (offer.Purchase is null) return;
        // If the inventory doesn't cover the price, BuyPremiumPopup receives the same purchase. It
        // may therefore run much later, which is why the purchase methods check the state again.
        if (GameManager.GameArea.Inventory.ContainsItemAmount(offer.Premium)) await offer.Purchase();
        else await BuyPremiumPopup.TryOpen(new(offer.Premium.Amount, offer.Purchase, funcCancel: null));
    }

    public async Task HandleClose()
    {
        if (IsClosing) return;
        var offer = _offer;
        await Close();
        // Only an offer made on a board has a game to leave. In the team selection, refusing just
        // closes the popup.
        if (offer.IsOnBoard) Manager.LeaveGame(immediately: true);
    }

    public override void OnBackButton() => HandleClose().HandleErrors();

    // The reward of a new town level may pay the price.
    protected override void OnTownChanged() => OnOpen(isReopening: true);

    /// <summary>
    /// Also runs on each change of the town, so it only redraws: the player's premium amount is
    /// read anew, but the offer and its price stay as prepared.
    /// </summary>
    protected override void OnOpen(bool isReopening)
    {
        _speaker.Show(_offer.Speaker);
        _headerLabel.ChangeTextId(_offer.Header);
        _descriptionLabel.ChangeTextId(_offer.Description);
        _youHaveLabel.SetTextReplacement("value", GameManager.GameArea.CurrentPremium.Amount);
        _restoreButton.Setup(new ButtonWithItemsView.Content().SetLabelAsTextId("th.energy.button.Restore").SetItem(_offer.Premium));
    }

    protected override void OnFrameUpdate()
    {
        // Uses SimpleClose and not HandleClose, because the player hasn't refused and mustn't be
        // asked whether to leave.
        if (IsOpened && _offer.Purchase is not null && IsEnergyFull) SimpleClose();
    }

    private static Offer Prepare(Mode mode)
    {
        var (area, team) = (GameManager.GameArea, Manager.DataProvider);
        switch (mode)
        {
            case Mode.TreasureHunting:
                // The missing energy is measured once, and the purchase captures it, so the price
                // and the requested amount belong together. With 30 of 100 left, the price is for
                // 70 and the purchase asks for 70.
                var energy = Manager.Energy.MaxEnergy - Manager.Energy.Energy;
                var price = new ItemAmount(area.Config.PremiumItem, area.ConvertEnergyToPremiumAmount(energy, team.Cats));
                return new(price, team.SpeakerSprite, () => PurchaseEnergyForTreasureHunting(energy));
            case Mode.Dungeon:
                return new(Dungeon.CostOfRecharge, team.SpeakerSprite, PurchaseEnergyDungeon);
            default:
                // No team speaks here, so a random adventurer of the town does. If there is none,
                // the speaker is null.
                var speaker = area.Cats.RandomOrDefault(cat => cat.Data.ClassModel.Type == CatClassType.Adventurer);
                return new(Dungeon.CostOfRecharge, speaker?.Data.Icon.Load(), PurchaseEnergyDungeon)
                {
                    Header = "dungeon.restoreEnergy.name",
                    Description = "dungeon.restoreEnergy.descr",
                    IsOnBoard = false,
                };
        }
    }

    private static Task PurchaseEnergyForTreasureHunting(long energy)
    {
        var purchase = Processor?.Update(new TreasureHuntingManager.PurchaseEnergy(energy, Manager.DataProvider.Cats));
        // Adds nothing to the running game if the processor is gone or the update returned null,
        // and otherwise uses the amount from the result, not the requested one.
        if (purchase is not null) Manager.Energy.RestoreEnergy(purchase.PurchasedEnergy);
        return Task.CompletedTask;
    }

    private static Task PurchaseEnergyDungeon()
    {
        // The free refill may also have come while the player was buying glints.
        if (Processor is not { } processor || IsEnergyFull) return Task.CompletedTask;
        // The update comes first, so that Dungeon.Energy is read after the refill. If the dungeon
        // isn't activated, as may be the case in the team selection, there is no running game to
        // pass it to.
        if (processor.Update(new ThDungeonManager.RestoreEnergy()) is not null && Dungeon.IsActivated)
            Manager.Energy.RestoreEnergy(Dungeon.Energy);
        return Task.CompletedTask;
    }

    /// <param name="Premium">The price.</param>
    /// <param name="Speaker">The picture of the cat that asks.</param>
    /// <param name="Purchase">Null in sample content.</param>
    private sealed record Offer(ItemAmount Premium, Sprite? Speaker, Func<Task>? Purchase)
    {
        /// <summary>
        /// The defaults suit both offers made on a board. Only the team selection replaces the
        /// texts.
        /// </summary>
        public string Header { get; init; } = "th.energy.header";
        public string Description { get; init; } = "th.energy.description";
        public bool IsOnBoard { get; init; } = true;
    }
}
