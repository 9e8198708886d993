using Moxa;
using Raylib_cs;

namespace DesktopTests;

public class WindowTests
{
    [Fact]
    public void The_game_opens_a_window_of_the_size_asked_for_and_leaves_a_picture()
    {
        var folder = Directory.CreateTempSubdirectory("moxa").FullName;
        var picture = Path.Combine(folder, "a.png");
        try
        {
            Assert.Equal(0, Program.Main(["--size", "320x200", "--frames", "2", "--picture", picture, "--data", folder]));

            var image = Raylib.LoadImage(picture);
            Assert.Equal((320, 200), (image.Width, image.Height));
            Assert.True(Pictures.CountColors(image) > 10, "The picture is blank.");
            Raylib.UnloadImage(image);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [Theory, InlineData("--size", "big"), InlineData("--size", "0x900"), InlineData("--frames", "0"), InlineData("--frames", "many"), InlineData("--server", "cats")]
    public void A_wrong_option_is_explained_and_nothing_starts(string option, string value)
    {
        Assert.NotEqual(0, StartOptions.Invoke([option, value], _ => Assert.Fail("started")));
    }
}
