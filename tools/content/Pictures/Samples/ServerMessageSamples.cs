/*
 * Opens one server message with two items, two buttons and a close button, so that a single
 * picture shows them together; its texts are given as keys.
 */
using Game.Managers;
using Game.UI.Dialogs;

namespace Moxa.Content.Pictures.Samples;

internal static class ServerMessageSamples
{
    [Sample<ServerMessagePopup>]
    private static Task Default()
    {
        var config = GameManager.GameArea.Config;
        return ServerMessagePopup.TryOpen(new("ui.forceupdate.header", "ui.forceupdate.description")
        {
            Items = [new(config.CoinItem, 1200), new(config.FoodItem, 60)],
            GreenButton = new("ui.forceupdate.button"),
            YellowButton = new("ui.forceupdate.cancel"),
            HasCloseButton = true,
        });
    }
}
