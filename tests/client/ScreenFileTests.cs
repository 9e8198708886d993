/*
 * Loads each scene and popup file into a world of its own and fails if its markup doesn't fit the
 * game's classes.
 */
using System.Reflection;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace ClientTests;

public sealed class ScreenFileTests
{
    [Fact]
    public void Every_scene_and_popup_file_fits_its_classes()
    {
        var files = new[] { "scenes", "ui/popups" }.Select(folder => Path.Combine(ContentFolder.Path, folder))
            .Where(Directory.Exists).SelectMany(folder => Directory.GetFiles(folder, "*.xml")).ToList();
        // Folders that don't exist are skipped above, so without this check an empty list would
        // pass.
        Assert.NotEmpty(files);
        foreach (var file in files)
        {
            // Throwing here names the file whose hook failed.
            using var world = new World { Report = e => throw new InvalidOperationException($"A hook failed in {file}.", e) };
            world.Scenes.Source = new SceneLoader(world, Assembly.Load("MoxaGame"));
            var load = world.Scenes.Load(Path.GetFileNameWithoutExtension(file));
            world.Step(0.02f);
            Assert.Null(load.Task.Exception?.InnerException?.Message);
        }
    }
}
