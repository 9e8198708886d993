/*
 * Plays the program from its first popup until the town has a cat, then checks that the cat is
 * CatLucky and that no report was written. Program.Play hands over the window and the world; each
 * pass of the loop looks at what the game asks for, clicks at most once and shows two more frames.
 * The game's shared state, such as GameManager and OverlayDemon, is read only inside that
 * callback.
 */
using System.Diagnostics;
using Game.App.Scenarios.Highlights;
using Game.Managers;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.ScenarioPopups;
using Moxa;
using Moxa.Engine;

namespace DesktopTests;

/// <summary>The real program, played with the machine's own mouse by a simulated player who only follows the highlights.</summary>
public sealed class FirstCatTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("moxa-first-cat-").FullName;

    private static UIManager Ui => GameManager.Instance.UI;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [WindowFact]
    public void A_new_player_gets_from_the_consent_to_the_first_cat()
    {
        Mouse.SkipIfMissing();
        Program.Play(new(new(640, 360), null, null, null, _data), (window, world) =>
        {
            var mouse = new Mouse(window, world);
            mouse.Click("ButtonAccept");
            for (var watch = Stopwatch.StartNew(); GameManager.GameArea.Cats.Count == 0; window.Show(world, frames: 2))
            {
                Assert.True(watch.Elapsed < TimeSpan.FromMinutes(5), $"Stuck with {Ui.GetTopOpenedPopup(UIManager.Layers.Ui)}.");
                // A popup that wants any click goes first, with a click at the centre. Otherwise
                // the last target that the pointer can reach wins, so FinishBTN, which Targets
                // appends, comes before the highlights. If none can be reached, only frames pass.
                if (WantsAnyClick(world)) mouse.Click(world.Screen.Size / 2);
                else if (Targets(world).Select(mouse.Reach).LastOrDefault(pixel => pixel is not null) is { } pixel) mouse.Click(pixel);
            }
            Assert.Equal("CatLucky", GameManager.GameArea.Cats[0].Data.Name);
        });
        // Collecting the texts instead of the file names puts a report's content into the failure
        // message.
        Assert.Empty(Directory.GetFiles(_data, "report-*", SearchOption.AllDirectories).Select(File.ReadAllText));
    }

    /// <summary>
    /// The highlighted objects, and the main button of the dialog that opens after a click on a construction's progress bar.
    /// </summary>
    private static IEnumerable<SceneObject> Targets(World world) => OverlayDemon.Instance!.Shown
        .Where(node => !node.BlockInteraction).Select(node => node.Target).Append(world.Find("FinishBTN")).OfType<SceneObject>();

    private static bool WantsAnyClick(World world) =>
        Ui.FindOpenedPopup<MovieIntroPopup>() is not null
        || Ui.FindOpenedPopup<MultiDialoguePopup>() is not null
        || Ui.FindOpenedPopup<CatViewPopup>() is { View: CatViewPopup.ViewState.Summon }
        || world.Pointers.HitTest(world.Screen.Size / 2).Object?.InParents<SpeechPopup>() is not null;
}
