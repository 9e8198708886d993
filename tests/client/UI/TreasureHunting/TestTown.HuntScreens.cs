using Game.Localization;
using Game.UI;
using Moxa.Content.Pictures;
using Shared.Platform.Messages;

namespace ClientTests;

/// <summary>What the tests of the screens around a board share.</summary>
public sealed partial class TestTown
{
    /// <summary>A played town in which no popup is open or waiting.</summary>
    public static TestTown Undisturbed(int days)
    {
        var town = new TestTown(days: days);
        town.CloseQueuedPopups();
        return town;
    }

    /// <summary>The text of a key, with values in its gaps.</summary>
    public static string Say(string key, params (string Name, object Value)[] values) =>
        LText.Fill(LocalizationManager.Instance.Get(key), values.ToDictionary(value => value.Name, object? (value) => value.Value));

    public void CloseQueuedPopups()
    {
        Run(seconds: 1);
        Until(PopupSample.MakeRoom);
        Run(seconds: 0.6);
    }

    /// <summary>Runs the game until a popup has gone, and the dimming behind it too.</summary>
    public void UntilGone<T>() where T : Popup
    {
        PlayUntil(() => Shown<T>() is null);
        Run(seconds: 0.4);
    }

    /// <summary>Collects the commands of a kind that are executed from now on.</summary>
    public List<T> Record<T>()
    {
        List<T> commands = [];
        Area.Dispatcher.Listen<T>(commands.Add);
        return commands;
    }
}
