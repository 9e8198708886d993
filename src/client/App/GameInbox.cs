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

/// <summary>What the server gives the player waits here until it can be shown: one thing at a time, and each only once.</summary>
public sealed class GameInbox : ICommandInbox
{
    private readonly ConcurrentDictionary<string, Command> _pool = [];
    private string? _current;

    /// <summary>That of the present run of the client.</summary>
    public static GameInbox Instance { get; private set; } = new();

    /// <summary>
    /// Begins a run with an empty inbox, as the rest may belong to another player. The server sends again what is still due.
    /// </summary>
    public static GameInbox Renew() => Instance = new();

    /// <summary>Called from any thread, again and again until the command has run.</summary>
    public void ReceiveCommand(Command command)
    {
        if (command.Sign is { } sign && sign != _current) _pool[sign] = command;
    }

    /// <summary>Called every frame.</summary>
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

    /// <summary>First the player reads what it is, then it becomes theirs.</summary>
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
