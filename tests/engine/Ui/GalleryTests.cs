/*
 * Checks that a loaded screen at rest allocates no memory on the main thread, neither in a frame
 * nor while drawing.
 */
namespace EngineTests.Ui;

public sealed class GalleryTests : UiTest
{
    [Fact]
    public void A_screen_full_of_parts_leaves_no_garbage_when_it_stands_still()
    {
        World.Scenes.Source = Loader;
        var load = World.Scenes.Load("Components", additive: true);
        void Run(int frames)
        {
            for (; frames > 0; frames--)
            {
                Frame();
                World.Canvases.Draw();
            }
        }
        // Lets loading finish and caches fill before the measurement.
        Run(200);
        Assert.True(load.Task.IsCompletedSuccessfully, load.Task.Exception?.ToString());
        var before = GC.GetAllocatedBytesForCurrentThread();
        Run(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // Proves that something was drawn at all.
        Assert.NotEqual(0, World.Canvases.Picture.Indices.Length);
    }
}
