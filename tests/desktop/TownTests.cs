/*
 * Shows the town and a single sprite in a real window and judges them by what a player would
 * notice: the colours of the saved picture, the number of triangles, cats that start to walk and a
 * list that scrolls. Where the town is needed, Scenes.Source is set before Scenes.Load, which gets
 * the scene through it. Pictures go to temporary files with random names, so runs at the same time
 * don't collide.
 */
using System.Numerics;
using Moxa.Desktop;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;
using Moxa.Engine.Ui;
using Raylib_cs;

namespace DesktopTests;

public class TownTests
{
    [WindowFact]
    public void The_town_is_drawn_from_its_file_and_leaves_no_garbage()
    {
        var picture = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        using var window = new GameWindow("town", 320, 180);
        using var world = new World();
        world.Scenes.Source = new SceneLoader(world);
        world.Scenes.Load("SmallTown");
        var (frame, before, after) = (0, 0L, 0L);
        // Counts the frames from within the loop. Measuring from frame 10 to frame 20 leaves out
        // the first ones, in which things are still loaded and set up.
        world.On(Stage.Destroy, () =>
        {
            frame++;
            if (frame == 10) before = GC.GetAllocatedBytesForCurrentThread();
            if (frame == 20) after = GC.GetAllocatedBytesForCurrentThread();
        });
        try
        {
            // One frame more than the 20 that the measurement needs.
            window.Show(world, frames: 21, picture);

            // The counter covers this thread alone and all ten frames, so even one small object in
            // one of them fails the test.
            Assert.Equal(0, after - before);
            Assert.InRange(window.Graphics.Cost.Triangles, 100_000, 400_000);                       // a grown town may take 700,000
            var image = Raylib.LoadImage(picture);
            Assert.InRange(Pictures.Share(image, c => c.G > c.R && c.G > c.B + 30), 0.2, 0.7);      // meadows and trees
            Assert.InRange(Pictures.Share(image, c => c.B > c.G + 30 && c.B > c.R), 0.1, 0.5);      // the darkness around them
            Raylib.UnloadImage(image);
        }
        finally { File.Delete(picture); }
    }

    [WindowFact]
    public void The_edges_of_a_sprite_are_no_brighter_than_the_sprite()
    {
        var picture = Path.Combine(Path.GetTempPath(), $"{Guid.NewGuid()}.png");
        using var window = new GameWindow("ear", 400, 300);
        using var world = new World();
        var canvas = world.Create<RectTransform>("Canvas");
        canvas.Add<Canvas>();
        var ear = world.Create<RectTransform>("Ear", canvas);
        ((RectTransform)ear.Transform).SetSize(new(340, 275));
        ear.Add(new Moxa.Engine.Ui.Image { Sprite = world.Canvases.Theme.Sprite("ear_dialog") });
        try
        {
            window.Show(world, frames: 2, picture);
            var image = Raylib.LoadImage(picture);
            // Proves that the ear is there, since a black picture would pass the next check too.
            Assert.InRange(Pictures.Share(image, c => c.B > 100), 0.01, 0.2);
            // A share of exactly 0 means that not a single pixel, at the edges or elsewhere, is
            // brighter in green than 160.
            Assert.Equal(0, Pictures.Share(image, c => c.G > 160));
            Raylib.UnloadImage(image);
        }
        finally { File.Delete(picture); }
    }

    [WindowFact]
    public void A_player_calls_the_cats_and_scrolls_the_list()
    {
        Mouse.SkipIfMissing();
        using var window = new GameWindow("town", 640, 360);
        using var world = new World();
        world.Scenes.Source = new SceneLoader(world);
        world.Scenes.Load("SmallTown");
        window.Show(world, frames: 2);
        var cats = world.Active<NavAgent>();
        // The fountain itself may stand where no cat can walk, so take the nearest point that can
        // be reached. Without one within 5, the value is null and the test ends here with an
        // exception.
        var square = world.Navigation.Nearest(world.Find("Fountain")!.Transform.Position, radius: 5)!.Value;
        world.Find("CallThem")!.Get<Button>()!.OnClick += () => { foreach (var cat in cats) cat.Destination = square; };
        var list = world.Find("CatsOut")!.Get<ScrollRect>()!;
        var mouse = new Mouse(window, world);

        mouse.Click("CallThem");
        // Gives the cats time to turn their new destination into a velocity.
        window.Show(world, frames: 2);
        foreach (var cat in cats) Assert.True(cat.Velocity != Vector3.Zero, $"{cat.Object.Name} didn't hear it.");

        // Y is 1 at the top of the list and falls towards 0 at its end, so scrolling down must
        // make it smaller.
        Assert.Equal(1, list.NormalizedPosition.Y);
        mouse.ScrollDown("CatsOut");
        Assert.InRange(list.NormalizedPosition.Y, 0, 0.99f);
    }
}
