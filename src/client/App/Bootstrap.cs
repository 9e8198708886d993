using Game.Rendering;
using Moxa.Engine;
using Shared.App.Model;
using Shared.Platform.Logger;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>The first thing there is in the first scene. It begins a run of the client, and ends it when the scene is loaded anew.</summary>
public sealed class Bootstrap : Component, IProgressStorage
{
    public const string PlayerIdKey = "PlayerId";
    public const string PlayerSourceKey = "PlayerSource";

    public static AppState? App { get; private set; }

    /// <summary>Where the server is. The program says so before it loads the first scene.</summary>
    public static IServiceConfig? Server { get; set; }

    public PlayerProgress LoadProgress()
    {
        var id = World.Preferences.Get(PlayerIdKey);
        if (id != "") return PlayerProgress.CreateLocal(id);
        var progress = PlayerProgress.CreateLocal($"local-{Guid.NewGuid()}");
        SaveProgress(progress);
        return progress;
    }

    public void SaveProgress(PlayerProgress value)
    {
        World.Preferences.Set(PlayerIdKey, value.PlayerId);
        World.Preferences.Set(PlayerSourceKey, "");
    }

    protected override void OnCreated()
    {
        Object.Get<SetQualitySettings>()?.ApplyEngineSettings();
        App?.Dispose();
        App = new AppState(World, Version.Parse(World.Application.Version), this, GameInbox.Instance, Server!);
    }

    protected override void OnStarted()
    {
        Log.ClearPrinters();
        Log.InstallPrinter(new AppLogPrinter(World.Queue, Terminal.PrintError));
        SetQualitySettings.ApplyGameSettings();
    }

    protected override void OnDestroyed()
    {
        App?.Dispose();
        App = null;
    }
}
