using System.Reflection;
using Moxa.Content.Texts;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Moxa.Content.Pictures;

/// <summary>Takes pictures of scenes, popups and widgets, as a player would see them.</summary>
internal static class Shot
{
    /// <summary>Saves a picture of a scene, a popup or a widget.</summary>
    public static void Take(string name, string picture, ShotOptions options)
    {
        if (PopupSample.Find(name) is { } sample) PopupShot.Take(sample, picture, options);
        else TakeOfFile(name, picture, options);
    }

    private static void TakeOfFile(string name, string picture, ShotOptions options)
    {
        Log.InstallPrinter(new Complaints());
        using var window = new GameWindow(name, options.Width, options.Height);
        using var world = new World();
        var english = Language.ReadAll(Path.Combine(ContentFolder.Path, "texts"))[0];
        var loader =
            new SceneLoader(world, Assembly.Load("MoxaGame")) { Translate = (label, key) => label.Text = english[key]?.Words ?? key };
        if (SceneFile.Find($"ui/widgets/{name}") is null)
        {
            world.Scenes.Source = loader;
            var load = world.Scenes.Load(name);
            world.Step(0);
            load.GetAwaiter().GetResult();          // Throws if there is a mistake in the file.
        }
        else loader.Create(name, world.Create<RectTransform>("Table").Add<Canvas>().Object.Add<WidgetUser>().Object);
        foreach (var popup in world.Active<PopupAnimator>()) popup.Visible = true;
        world.Run(options.Seconds, framesPerSecond: 30);
        if (!IsAnythingSeen(world))
            throw new SceneFileException(
                $"{name} shows nothing by itself: a running game fills it, and ./play --picture photographs that.");
        if (world.Active<Renderer>().Count > 0 && world.Active<Camera>().Count == 0) LookAtTheMiddle(world);
        window.Show(world, frames: 1, picture);
    }

    private static bool IsAnythingSeen(World world)
    {
        foreach (var renderer in world.Active<Renderer>()) if (renderer is not ModelRenderer { Model: "" }) return true;
        return world.Active<Graphic>().Count > 0;
    }

    /// <summary>Adds a camera that looks at the town from where players see it.</summary>
    private static void LookAtTheMiddle(World world)
    {
        var eye = world.Create("Eye").Add<Camera>().Transform;
        eye.Euler = new(36, -135, 0);
        eye.Position = eye.Forward * -40;
    }

    /// <summary>Widgets expect that the popup they stand in can be closed.</summary>
    private sealed class WidgetUser : Component
    {
        public void OnBackButton() => Object.Destroy();
    }
}
