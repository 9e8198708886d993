/*
 * Checks the start of the game and what is loaded for it: the question for consent, the choice of
 * picture quality by frame rate, a cat's preview and the lookup of assets. The tests drive a town
 * frame by frame and, where the start itself matters, restart it with changed preferences.
 */
using Game.Assets;
using Game.Managers;
using Game.Rendering;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Shared.Assets;

namespace ClientTests;

public sealed class LoadingTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so no test sees the town of another.
    /// </summary>
    private readonly TestTown _town = new();

    public void Dispose() => _town.Dispose();

    private bool IsCovered => _town.World.Find(nameof(LoadingScreen)) is not null;

    [Fact]
    public void The_consent_is_asked_for_only_once()
    {
        // Both the saved answer and the town's consent have to go before the restart, or the
        // question would not be a first one.
        _town.World.Preferences.Delete(LoadingScreen.GdprSaveKey);
        _town.HasConsent = false;
        _town.Restart();
        // Five seconds without an answer must leave the town covered, so the screen doesn't time
        // out.
        _town.Run(seconds: 5);
        Assert.True(IsCovered);
        _town.Press(Key.Escape);

        _town.Click("ButtonAccept");
        _town.Run(seconds: 2);
        Assert.False(IsCovered);
        // Escape on the loading screen must not open the exit dialog later, in the town.
        Assert.False(_town.Game.UI.AnyPopupOpen());

        _town.Restart();
        _town.Run(seconds: 2);
        Assert.False(IsCovered);
    }

    [Fact]
    public void A_slow_machine_gets_a_simpler_picture_unless_the_player_insists()
    {
        FpsMonitor.UserForcedHighQualityGraphics = true;
        RunSlowly();
        Assert.True(SetQualitySettings.IsHighQuality);
        FpsMonitor.UserForcedHighQualityGraphics = false;
        RunSlowly();
        Assert.False(SetQualitySettings.IsHighQuality);

        void RunSlowly()
        {
            // These are 400 frames of 0.1 s, which is 40 s at 10 frames per second.
            for (var frame = 0; frame < 400; frame++) _town.World.Step(0.1f);
        }
    }

    [Fact]
    public void The_slow_frames_of_a_minimised_window_leave_the_picture_as_it_is()
    {
        _town.World.Pause(true);
        _town.World.Run(60, framesPerSecond: 10);
        _town.World.Pause(false);
        // The town runs on for 15 s after the pause, so slow frames that were counted during it
        // would still show their effect here.
        _town.Run(seconds: 15);
        Assert.True(SetQualitySettings.IsHighQuality);
    }

    [Fact]
    public void Every_cat_has_a_picture_of_itself_that_does_nothing()
    {
        var cat = _town.Area.Config.Cats[0];
        var preview = _town.Game.PoolManager.Get(cat.Prefab.Path!)!;
        preview.SetActive(true);
        _town.Run(seconds: 1);
        Assert.Equal((cat.Name, Layers.Number("Preview")), (preview.Get<ModelRenderer>()!.Model, preview.Layer));
    }

    [Fact]
    public void Assets_come_by_name_and_kind()
    {
        var assets = _town.Game.Assets;
        Assert.NotNull(assets.Load<Sprite>("coin"));
        Assert.Equal("ui/pictures/CatLucky", assets.Load<Sprite>("CatLucky")!.Name);
        // Both ways must lead to the same instance, although one writes the name as "Cat" and the
        // other as "cat".
        Assert.Same(assets.Load("Cat"), new AssetRef("NobodysPrefab", "cat").Load());
        Assert.Null(assets.Load<SceneObject>("Nobody"));
        Assert.Null(assets.Load(""));
        Assert.NotNull(assets.Load<byte[]>("Localization/Config", "a bundle that nobody made"));
        Assert.Equal(CatRarityName.Locked, GameManager.UiSettings.CatRaritySettings.GetVisual("nothing known").Name);
        Assert.NotNull(GameManager.GameSettings.FireWorks!.Object);
    }
}
