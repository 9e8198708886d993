using Game.Localization;
using Game.UI;

namespace ClientTests;

/// <summary>Helpers for tests of the screens around a board.</summary>
public sealed partial class TestTown
{
    /// <summary>The text of a key, with its placeholders filled.</summary>
    public static string Say(string key, params (string Name, object Value)[] values) =>
        LText.Fill(LocalizationManager.Instance.Get(key), values.ToDictionary(value => value.Name, object? (value) => value.Value));

    /// <summary>Runs the game until a popup has gone, and the dimming behind it too.</summary>
    public void UntilGone<T>() where T : Popup
    {
        PlayUntil(() => Shown<T>() is null);
        Run(seconds: 0.4);
    }
}
