/*
 * Sends gifts and version messages into a running town and follows the ServerMessagePopup that
 * presents them. Gifts enter through GameInbox and version news through the game's message
 * handler; the tests then wait until the popup is open and click its buttons. Progress is read
 * from the coins in the inventory and from whether a popup is shown.
 */
using Game.App;
using Game.Managers;
using Game.UI.Dialogs;
using Shared.App.Rpc;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.Platform.Messages;

namespace ClientTests;

public sealed class PopupTests : IDisposable
{
    private readonly TestTown _town = new();

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// Tolerates a missing game or UI, so it can be polled at times when there is none, and then
    /// reads as no popup.
    /// </summary>
    private static ServerMessagePopup? Shown => GameManager.Instance?.UI?.FindOpenedPopup<ServerMessagePopup>();

    /// <summary>
    /// The sign identifies a gift: a second one with the same sign replaces the first or counts as
    /// a repeat. The text arrays run parallel to Languages, with one entry per language.
    /// </summary>
    private AdminAddItems Gift(string sign, long coins) => new(new ItemAmount(_town.Area.Config.CoinItem, coins))
    {
        Sign = sign,
        Languages = ["en", "fr"],
        Headers = ["A gift!", "Un cadeau !"],
        Messages = ["From all of us.", "De nous tous."],
        Actions = ["Purr", "Ronron"],
    };

    [Fact]
    public void Gifts_are_shown_one_after_another_and_taken_when_their_message_was_read()
    {
        var coins = _town.Area.Inventory.GetItemAmount(_town.Area.Config.CoinItem).Amount;
        long Got() => _town.Area.Inventory.GetItemAmount(_town.Area.Config.CoinItem).Amount - coins;

        GameInbox.Instance.ReceiveCommand(Gift("one", 1));
        GameInbox.Instance.ReceiveCommand(Gift("two", 10));
        GameInbox.Instance.ReceiveCommand(Gift("two", 20));         // Replaces the earlier gift called "two".
        _town.Until(() => Shown is { IsOpened: true });
        Assert.Equal(0, Got());
        GameInbox.Instance.ReceiveCommand(Gift("one", 1));          // The server sends a gift again until the player has taken it.
        _town.Click("GreenButton");
        // Either gift may come first, so both amounts are accepted.
        _town.Until(() => Got() is 1 or 20);
        _town.Until(() => Shown is { IsOpened: true });
        _town.Click("GreenButton");
        // 21 is 1 + 20. The replaced gift would add 10, and the repeated "one" another 1.
        _town.Until(() => Got() == 21);
        _town.Run(seconds: 2);
        Assert.Null(Shown);
        Assert.True(_town.Game.UI.IsAreaAvailable);
    }

    [Fact]
    public void A_gift_that_wasnt_taken_comes_again_after_a_reload()
    {
        GameInbox.Instance.ReceiveCommand(Gift("one", 1));
        _town.Until(() => Shown is { IsOpened: true });
        _town.BeginAnew(Bootstrap.App!.Reload);
        // The reload drops the message without taking the gift, so the same sign must be accepted
        // again afterwards.
        Assert.Null(Shown);
        GameInbox.Instance.ReceiveCommand(Gift("one", 1));
        _town.Until(() => Shown is { IsOpened: true });
    }

    [Fact]
    public void A_newer_version_is_offered_once()
    {
        void Tell() => ((ITypedMessageListener<RpcContext>)_town.Game).HandleMessage(new(UpdatePolicy.Soft));
        Tell();
        Tell();
        _town.Until(() => Shown is { IsOpened: true });
        _town.Click("YellowButton");
        // The first two messages led to one popup. After it has been answered, a further message
        // must not bring it back.
        Tell();
        _town.Run(seconds: 1);
        Assert.Null(Shown);
    }
}
