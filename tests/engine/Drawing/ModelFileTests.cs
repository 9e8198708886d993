/*
 * Reads the models in the content folder and fails with the names of the large ones that have no
 * simpler levels.
 */
using Moxa.Engine;
using Moxa.Engine.Storage;

namespace EngineTests.Drawing;

public class ModelFileTests
{
    /// <summary>If this fails after a change of a model, run art/levels/make.</summary>
    [Fact]
    public void A_model_of_many_triangles_has_fewer_for_the_distance()
    {
        const int many = 2000;
        var files = Directory.GetFiles(Path.Combine(ContentFolder.Path, "models"), "*.glb")
            .Where(file => !file.EndsWith("CatClips.glb", StringComparison.Ordinal));
        // Three entries make a triangle, so 6000 entries still pass. One part with levels is
        // enough to clear a file.
        var whole = files.Where(file =>
            ModelFile.ReadTriangles(file).Length / 3 > many && ModelFile.ReadParts(file).All(part => part.Levels.Length == 0));
        Assert.Empty(whole.Select(Path.GetFileName));
    }
}
