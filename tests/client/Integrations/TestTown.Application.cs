using Moxa.Engine;

namespace ClientTests;

/// <summary>Records the pages and notifications that the game wants to show, instead of showing them.</summary>
public sealed class TestApplication : Application
{
    public List<string> Pages { get; } = [];
    public List<string> Notifications { get; } = [];

    /// <summary>Acts like a click on the last notification.</summary>
    public Action Click { get; private set; } = () => { };

    /// <summary>How often the game has brought its window to the front.</summary>
    public int Returns { get; private set; }

    public override bool CanNotify => true;

    public override void OpenPage(string address) => Pages.Add(address);

    public override IDisposable? Notify(string title, string body, Action clicked)
    {
        Notifications.Add(body);
        Click = clicked;
        return new MemoryStream();
    }

    public override void ShowWindow() => Returns++;
}

public sealed partial class TestTown
{
    public TestApplication Machine => (TestApplication)World.Application;
}
