/*
 * Checks how the program starts, and that it refuses to start with a clear reason when something
 * is missing or wrong. The tests enter at different depths: a process of its own where the
 * environment must differ, Program.Main for a complete run, and Program.Play or
 * StartOptions.Invoke where nothing may start. In those last cases the callback fails the test as
 * soon as it is reached.
 */
using System.Diagnostics;
using Moxa;
using Moxa.Desktop;
using Raylib_cs;
using Util;

namespace DesktopTests;

public class WindowTests
{
    [WindowFact]
    public void The_game_opens_a_window_of_the_size_asked_for_and_leaves_a_picture()
    {
        var folder = Directory.CreateTempSubdirectory("moxa").FullName;
        var picture = Path.Combine(folder, "a.png");
        // The game must start even if the file "jit.profile", which only makes the start faster, is unusable.
        Directory.CreateDirectory(Path.Combine(folder, "jit.profile"));
        Directory.CreateDirectory(Path.Combine(folder, "server", "copy"));  // Players may put folders of their own there.
        try
        {
            // Runs the game inside the test process. The limit of two frames makes it end by
            // itself.
            Assert.Equal(0, Program.Main(["--size", "320x200", "--frames", "2", "--picture", picture, "--data", folder]));

            var image = Raylib.LoadImage(picture);
            Assert.Equal((320, 200), (image.Width, image.Height));
            // A picture of one flat colour would have the right size too, so the size alone proves
            // little.
            Assert.True(Pictures.CountColors(image) > 10, "The picture is blank.");
            Raylib.UnloadImage(image);
        }
        finally { Directory.Delete(folder, recursive: true); }
    }

    [WindowTheory, InlineData("MESA_GL_VERSION_OVERRIDE", "2.1", "OpenGL 3.3"), InlineData("DISPLAY", "none", "X11")]
    public async Task Without_OpenGL_3_3_or_a_screen_the_game_ends_with_one_line_that_says_so(string variable, string value, string missing)
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Only there can they be taken away.");
        var data = Directory.CreateTempSubdirectory("moxa").FullName;
        try
        {
            // Needs a process of its own: the variable must be set before the start and mustn't
            // touch the other tests, and the exit code is checked.
            using var game = Process.Start(new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Moxa"), ["--data", data])
            {
                Environment = { [variable] = value },
                RedirectStandardError = true,
            })!;
            // Read to the end before waiting for the exit. A process that fills the pipe while
            // nobody reads it would block and never end.
            var said = await game.StandardError.ReadToEndAsync(TestContext.Current.CancellationToken);
            await game.WaitForExitAsync(TestContext.Current.CancellationToken);
            Assert.Equal(1, game.ExitCode);
            // Single demands exactly one line that isn't empty, so a stack trace below the message
            // would fail.
            Assert.Contains(missing, Assert.Single(said.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)), StringComparison.Ordinal);
        }
        finally { Directory.Delete(data, recursive: true); }
    }

    /// <summary>
    /// The expected sizes are all 16:9 and smaller than the monitor, if there is one: 639 * 16 / 9
    /// = 1136. On the very wide monitor the height sets the limit: 1206 * 16 / 9 = 2144. A monitor
    /// of size 0 x 0 leads to 800 x 450.
    /// </summary>
    [Theory, InlineData(1366, 768, 1136, 639), InlineData(3840, 2160, 3216, 1809), InlineData(5120, 1440, 2144, 1206)]
    [InlineData(0, 0, 800, 450)]
    public void The_first_window_suits_the_monitor(int monitorWidth, int monitorHeight, int width, int height) =>
        Assert.Equal(new(width, height), GameWindow.FirstSize(new(monitorWidth, monitorHeight)));

    [Fact]
    public void A_file_in_place_of_the_data_folder_is_refused_before_a_window_opens()
    {
        var file = Path.GetTempFileName();
        // If the game did start, Assert.Fail would throw another type of exception, and
        // Assert.Throws would report that.
        try { Assert.Throws<FolderUnusableException>(() => Program.Play(new(null, 1, null, null, file), (_, _) => Assert.Fail("started"))); }
        finally { File.Delete(file); }
    }

    [Theory, InlineData("development"), InlineData("staging"), InlineData("Production"), InlineData("7")]
    public void An_environment_without_a_server_is_refused_by_its_name(string name)
    {
        Environment.SetEnvironmentVariable("APPLICATION_ENV", name);
        try
        {
            var refusal = Assert.Throws<NoServerException>(() => Program.Play(new(null, 1, null, null, null), (_, _) => Assert.Fail("started")));
            // The name must be quoted just as it was given, including its case.
            Assert.Contains($"APPLICATION_ENV is '{name}'", refusal.Message, StringComparison.Ordinal);
        }
        finally { Environment.SetEnvironmentVariable("APPLICATION_ENV", null); }
    }

    [Theory, InlineData("--size", "big"), InlineData("--size", "0x900"), InlineData("--frames", "0"), InlineData("--frames", "many"), InlineData("--server", "cats")]
    public void A_wrong_option_is_explained_and_nothing_starts(string option, string value)
    {
        // The options must be checked before the callback runs, and the exit code must tell the
        // caller that something went wrong.
        Assert.NotEqual(0, StartOptions.Invoke([option, value], _ => Assert.Fail("started")));
    }
}
