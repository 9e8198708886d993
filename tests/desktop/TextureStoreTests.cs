/*
 * Checks when the texture store keeps, drops and reloads textures. The store belongs to the
 * graphics of a window, and xUnit creates the class anew for each test, so no test sees the
 * textures of another. EndFrame takes the time as an argument, which lets a test age textures
 * without waiting.
 */
using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace DesktopTests;

public sealed class TextureStoreTests : IDisposable
{
    private readonly GameWindow _window = new("pictures", 64, 64);

    private TextureStore Store => _window.Graphics.Textures;

    public void Dispose() => _window.Dispose();

    [WindowFact]
    public void Of_the_sprites_that_nobody_shows_the_latest_are_kept_as_far_as_there_is_room()
    {
        var (old, neverShown, latest) = (Open("ui/pictures/Urban"), Open("ui/pictures/TownHall"), Open("ui/pictures/TreePink"));
        var (shown, large) = (Open("ui/pictures/Rays"), Open("textures/Title"));
        Store.SpareBytes = 400_000;

        Store.IdOf(large);
        Store.IdOf(old);
        // Prepares the texture without asking for its id, which is what sets it apart from the
        // ones that were shown.
        Store.Prepare(neverShown);
        Store.EndFrame(time: 0.5);
        Store.IdOf(latest);
        Store.EndFrame(time: 5);
        // At time 5 the old picture is still there; only the frame that ends at 10 may drop it.
        Assert.NotNull(old.Handle);
        Store.IdOf(shown);
        Store.EndFrame(time: 10);

        Assert.All([old, neverShown], picture => Assert.Null(picture.Handle));
        // The large one stays although it was last used in the same frame as the old one, which is
        // dropped.
        Assert.All([latest, shown, large], picture => Assert.NotNull(picture.Handle));
    }

    [WindowFact]
    public void Releasing_a_texture_that_was_never_uploaded_frees_its_image()
    {
        var picture = Open("textures/Title");
        // Waits without a limit until the image is loaded. From then on it waits for its upload,
        // the state in which Release must free it.
        Assert.True(Store.IsAtHand(picture, Timeout.InfiniteTimeSpan));
        Assert.True(Store.IsWaiting(picture));
        picture.Release();
        Assert.False(Store.IsWaiting(picture));
    }

    [WindowFact]
    public void A_screen_gets_back_a_texture_that_was_dropped_while_it_was_closed()
    {
        using var world = new World();
        var canvas = world.Create<RectTransform>("Canvas");
        canvas.Add<Moxa.Engine.Ui.Canvas>();
        var sprite = world.Resources.Load<Sprite>("ui/pictures/Rays")!;
        var screen = world.Create<RectTransform>("Rays", canvas);
        ((RectTransform)screen.Transform).SetSize(new(500));
        screen.Add(new Image { Sprite = sprite });
        Store.SpareBytes = 0;
        // Shows the sprite once first, so that its texture is in use before the screen is closed.
        _window.Show(world, frames: 1);

        screen.SetActive(false);
        world.Run(seconds: 2);
        Assert.True(Store.IsForgotten(sprite.Texture));

        screen.SetActive(true);
        // Loading it again may take more than one frame, so each try draws another one, for up to
        // 30 seconds.
        Assert.True(SpinWait.SpinUntil(IsShownAgain, TimeSpan.FromSeconds(30)));

        bool IsShownAgain()
        {
            _window.Show(world, frames: 1);
            return !Store.IsForgotten(sprite.Texture);
        }
    }

    private static Texture Open(string name) => Texture.Open(Path.Combine(ContentFolder.Path, name + ".png"), isSprite: true);
}
