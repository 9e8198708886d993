using System.Collections.Concurrent;
using Game.Managers;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.Utility;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;

namespace Game.App;

/// <summary>Queues the server's gifts to the player until they can be shown, one at a time and each only once.</summary>
public sealed class GameInbox : ICommandInbox
{
    private readonly ConcurrentDictionary<string, Command> _pool = [];
    private string? _current;

    /// <summary>The inbox of the current run of the client.</summary>
    public static GameInbox Instance { get; private set; } = new();

    /// <summary>
    /// Starts a run with an empty inbox, because old gifts may belong to another player. The server sends again what is still due.
    /// </summary>
    public static GameInbox Renew() => Instance = new();

    /// <summary>
    /// Called from any thread. The server repeats each command until it has run, so the same gift may arrive again while it is shown.
    /// </summary>
    public void ReceiveCommand(Command command)
    {
        if (command.Sign is { } sign && sign != _current) _pool[sign] = command;
    }

    /// <summary>Shows the next gift, unless another one is still shown. Called every frame.</summary>
    public void TryShowNextNotification()
    {
        if (_current is not null || _pool.IsEmpty) return;
        _current = _pool.Keys.First();
        _pool.TryRemove(_current, out var command);
        Show(command!).HandleErrors();
    }

    private async Task Show(Command command)
    {
        try { await ShowNotification(command); }
        finally { _current = null; }
    }

    /// <summary>Shows the gift with its message. The player gets the items when the popup is closed.</summary>
    private static async Task ShowNotification(Command command)
    {
        if (command is not AdminAddItems gift) return;
        var popup = await ServerMessagePopup.TryOpen(new(new(default, gift.HeaderText), new(default, gift.MessageText))
        {
            Items = gift.Items,
            ImageUrl = gift.ImageUrl,
            GreenButton = new(new(default, gift.ActionText)),
        });
        await popup.WaitUntilClosed();
        if (GameManager.Instance.StateProcessor.Update(gift) is not null) HudPanel.AddFlyingItems(gift.Received, popup.Object);
    }
}
