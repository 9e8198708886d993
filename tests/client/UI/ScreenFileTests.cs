using System.Reflection;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace ClientTests;

public sealed class ScreenFileTests
{
    [Fact]
    public void Every_scene_and_popup_file_fits_its_classes()
    {
        using var world = new World();
        var loader = new SceneLoader(world, Assembly.Load("MoxaGame"));
        var names = new[] { "scenes", "scenes/Board", "ui/popups" }
            .SelectMany(folder => Directory.GetFiles(Path.Combine(ContentFolder.Path, folder), "*.xml").Select(f => $"{folder}/{Path.GetFileNameWithoutExtension(f)}")).ToList();
        Assert.NotEmpty(names);
        Assert.All(names, name => loader.Check(SceneFile.Content(name)));
    }
}
