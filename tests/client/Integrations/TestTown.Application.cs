using Moxa.Engine;

namespace ClientTests;

/// <summary>A machine that only notes what it is asked to show.</summary>
public sealed class TestApplication : Application
{
    public List<string> Pages { get; } = [];
    public List<string> Notifications { get; } = [];

    public override void OpenPage(string address) => Pages.Add(address);

    public override IDisposable? Notify(string title, string body)
    {
        Notifications.Add(body);
        return null;
    }
}

public sealed partial class TestTown
{
    public TestApplication Machine => (TestApplication)World.Application;
}
