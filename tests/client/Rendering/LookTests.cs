/*
 * Checks the values that reach the shaders, from blending two looks up to the globals of a running
 * world. The first two tests call RenderSettings and ShaderManager directly, while the others put
 * a component into the world and read ShaderGlobals. The world starts at a fixed time, so values
 * that depend on the clock are the same in each run.
 */
using System.Numerics;
using Game.Rendering;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace ClientTests;

public sealed class LookTests : IDisposable
{
    private readonly World _world = new(DateTimeOffset.UnixEpoch);

    public LookTests() => _world.Scenes.Source = new SceneLoader(_world, typeof(ShaderManager).Assembly);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The mix is clamped to 0..1: -1 gives the first look's 1, 2 gives the second's 5, and 0.25
    /// gives 1 + 0.25 * 4 = 2.
    /// </summary>
    [Theory, InlineData(-1, 1), InlineData(0.25f, 2), InlineData(2, 5)]
    public void Render_settings_are_blended(float mix, float strength)
    {
        var look = new RenderSettings();
        ShaderManager.CalculateRenderSettings(look,
            new() { DiffuseMultiplier = 1, RedMax = 1, SkyTint = new(1, 1, 1), LightEuler = new(40, 350, 0) },
            new() { DiffuseMultiplier = 5, RedMax = 5, SkyTint = new(5, 5, 5), LightEuler = new(40, 350, 0) }, mix);
        Assert.Equal((strength, strength, strength, 350f),
            (look.DiffuseMultiplier, look.RedMax, look.SkyTint.G, MathF.Round(look.LightEuler.Y)));
    }

    [Fact]
    public void An_overridden_light_keeps_its_range()
    {
        var look = new RenderSettings();
        // There is no light 4 to override: the call must neither throw nor touch light 0.
        look.OverrideLight(4, Vector4.One);
        Assert.Equal(RenderSettings.DefaultLightParam, look.LightsParams[0]);
        look.OverrideLight(1, new(3, 4, 5, 6));
        // The given fourth component, 6, is dropped in favour of 20, the range.
        Assert.Equal(new(3, 4, 5, 20), look.GetLightParams(1));
        Assert.Equal(new(0, 0, 0, 20), look.GetLightParams(-1));
        look.ResetOverrideLight();
        Assert.Equal(new(0, 0, 0, 20), look.GetLightParams(1));
    }

    [Fact]
    public void Shaders_get_the_current_render_settings()
    {
        RenderSettings Look(string name) => _world.Resources.Load<RenderSettings>($"settings/{name}")!;
        var shaders = _world.Create("Shaders").Add(new ShaderManager
        {
            GlobalRenderSettings = new() { WindSpeed = 1 },
            RenderSettings1 = Look("Day"),
            RenderSettings2 = Look("Day"),
        });
        _world.Run(2.5);
        Assert.Equal(1.62f, Value("_DiffuseMult").X);
        Assert.Equal((0.5f, 0.25f), (MathF.Round(Value("_Wind").X, 3), MathF.Round(Value("_Wind").Y, 3)));
        const int week = 7 * 24 * 60 * 60;
        // Whole seconds must drop out before the time becomes a float: near 604800 a float moves
        // in steps of 0.0625, which would swallow the 0.02.
        shaders.UpdateShaders(week + 0.02);
        Assert.Equal(0.02f, Value("_Wind").X, 0.001f);
        // The override wins over the blend of both looks from the next step on.
        shaders.OverrideRenderSettings = Look("Dream");
        _world.Step(0.02f);
        Assert.Equal(1.4f, Value("_DiffuseMult").X);

        Vector4 Value(string name) => _world.ShaderGlobals.Values.GetVector(new(name));
    }

    [Fact]
    public void The_player_chooses_how_fine_the_town_looks()
    {
        _world.Create("Quality").Add<SetQualitySettings>();
        SetQualitySettings.ApplyGameSettings();
        Assert.True(SetQualitySettings.IsHighQuality);
        SetQualitySettings.SetQuality(false);
        Assert.Equal((0, true),
            (_world.Preferences.Get(SetQualitySettings.KeyHighQuality, 1), _world.ShaderGlobals.Has("DISABLE_SHADOWS")));
        // A stored number other than 0 and 1 must not bring the shadows back.
        _world.Preferences.Set(SetQualitySettings.KeyHighQuality, 2);
        SetQualitySettings.ApplyGameSettings();
        Assert.False(SetQualitySettings.IsShadowEnabled);
    }
}
