using System.Reflection;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Moxa.Content.Pictures;

/// <summary>Photographs what the files describe, as a player would see it.</summary>
internal static class Shot
{
    // Long enough for what opens to have opened.
    private const double Seconds = 1.5;

    /// <summary>Saves a picture of a scene, a popup or a widget.</summary>
    public static void Take(string name, string picture, int width)
    {
        Log.InstallPrinter(new Complaints());
        using var window = new GameWindow(name, width, 1080);
        using var world = new World();
        var loader = new SceneLoader(world, Assembly.Load("MoxaGame"));
        if (SceneFile.Find($"ui/widgets/{name}") is null)
        {
            world.Scenes.Source = loader;
            var load = world.Scenes.Load(name);
            world.Step(0);
            load.GetAwaiter().GetResult();          // What is wrong with the file is said here.
        }
        else loader.Create(name, world.Create<RectTransform>("Table").Add<Canvas>().Object);
        foreach (var popup in world.Active<PopupAnimator>()) popup.Visible = true;
        world.Run(Seconds, framesPerSecond: 30);
        window.Show(world, frames: 1, picture);
    }

    /// <summary>Whoever takes a picture wants to know what is missing in it.</summary>
    private sealed class Complaints : ILogPrinter
    {
        public void Info(string module, string message) { }
        public void Error(Exception? exception) => Console.Error.WriteLine(exception?.Message);
    }
}
