/*
 * Runs SceneLoader.Check over the XML files of the content folder, with the MoxaGame assembly as
 * the source of classes. One test takes scenes and popups from three folders; the other takes the
 * widgets whose name is no element in another file. Both first assert that their list has entries,
 * because Assert.All passes on an empty one.
 */
using System.Reflection;
using System.Text;
using System.Xml.Linq;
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

    /// <summary>The test above checks widgets only as parts of the files that use them. This one checks those that no file uses.</summary>
    [Fact]
    public void A_widget_that_no_file_uses_stands_by_itself()
    {
        using var world = new World();
        var loader = new SceneLoader(world, Assembly.Load("MoxaGame"));
        var names = Directory.GetFiles(Path.Combine(ContentFolder.Path, "ui", "widgets")).Select(Path.GetFileNameWithoutExtension).ToList();
        Assert.NotEmpty(names);
        var files = Directory.GetFiles(ContentFolder.Path, "*.xml", SearchOption.AllDirectories);
        // An element named like its own file doesn't count as a use, so a widget that mentions
        // only itself still gets checked below.
        var used = files.SelectMany(file => XDocument.Load(file).Root!.Descendants().Select(element => element.Name.LocalName)
            .Except([Path.GetFileNameWithoutExtension(file)], StringComparer.OrdinalIgnoreCase));
        Assert.All(names.Except(used, StringComparer.OrdinalIgnoreCase), name =>
        {
            // The widget stands alone in the smallest scene, canvas and popup around it.
            var scene = $"<scene><canvas><popup class='ExitPopup'><{name}/></popup></canvas></scene>";
            loader.Check(new SceneFile(name!, new MemoryStream(Encoding.UTF8.GetBytes(scene))));
        });
    }
}
