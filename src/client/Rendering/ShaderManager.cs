using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Rendering;

/// <summary>
/// Gives everything in a scene the same look: sets the global shader values for light, fog, wind and water in every frame.
/// </summary>
public sealed class ShaderManager : Component
{
    private static readonly ShaderProperty _lights = new("_LightsParams");

    /// <summary>
    /// The global shader values, each calculated from the scene's look, the settings of all looks, and the seconds since the start.
    /// These are doubles: after some days, a float can't tell one frame from the next.
    /// </summary>
    private static readonly (ShaderProperty Property, Func<RenderSettings, GlobalRenderSettings, double, Vector4> Value)[] _properties =
    [
        (new("_DiffuseTint"), (look, _, _) => Squared(look.DiffuseTint)),
        (new("_DiffuseShadowTint"), (look, _, _) => Squared(look.DiffuseShadowTint)),
        (new("_AmbientTint"), (look, _, _) => Squared(look.AmbientTint)),
        (new("_SkyTint"), (look, _, _) => Squared(look.SkyTint)),
        (new("_DiffuseMult"), (look, _, _) => Of(look.DiffuseMultiplier)),
        (new("_AmbientMult"), (look, _, _) => Of(look.AmbientMultiplier)),
        (new("_Fog"), (look, _, _) => Of(look.StartFogDistance, look.MaxDensityFogDistance)),
        (new("_FogColor"), (look, _, _) => Of(look.StartFogColor)),
        (new("_DensityFogColor"), (look, _, _) => Of(look.MaxDensityFogColor)),
        (new("_WaveParams"), (look, _, _) => Of(look.WaterWaveSpeed, look.WaterWaveDensity, look.WaterWaveTiling, look.WaterWaveHeight)),
        (new("_LightsMinTreshold"), (look, _, _) => Of(look.LightsMinTreshold)),
        (new("_SwayTimer"), (_, all, time) => Of(all.WindFrequencies.X * time % 2, all.WindFrequencies.Y * time % 2)),
        (new("_WindStrength"), (look, _, _) => new(look.WindStrength, 0)),
        (new("_Wind"), (_, all, time) => Of(all.WindSpeed * time % 1, all.WindSpeed * time * 0.5f % 1)),
        (new("_Foam"), (look, all, time) => Of(all.FoamSpeed * time % 2, look.FoamCutout)),
        (new("_Wobble"), (look, all, time) =>
            Of(all.WobblePhaseStrength, all.WobbleWaveDensity, look.WobbleGlobalStrength, all.WobbleSpeed * time % 1)),
        (new("_Water"), (look, all, time) =>
            Of(all.SurfaceSpeed * time % 1, all.SurfaceDensity, look.SurfaceThreshold, all.SurfaceDensity2)),
        (new("_SurfaceWobble"), (look, all, _) => Of(all.SurfaceWobbleFrequency, look.SurfaceWobbleStrength)),
        (new("_Caustics"), (look, _, _) => Of(look.CausticsFrequency, look.CausticsStrength, look.CausticsFrequencyDepth)),
        (new("_Grass"), (_, all, _) => Of(all.GrassWobble, all.GrassLeanX, all.GrassLeanY, all.GrassLighting)),
        (new("_ColorMultiplier"), (look, _, _) => Of(look.RedMultiplier, look.GreenMultiplier, look.BlueMultiplier)),
        (new("_ColorOffset"), (look, _, _) => Of(look.RedOffset, look.GreenOffset, look.BlueOffset)),
        (new("_ColorMin"), (look, _, _) => Of(look.RedMin, look.GreenMin, look.BlueMin)),
        (new("_ColorMax"), (look, _, _) => Of(look.RedMax, look.GreenMax, look.BlueMax)),
    ];

    private RenderSettings? _renderSettings;

    [SceneField] public GlobalRenderSettings GlobalRenderSettings { get; set; } = new();
    [SceneField] public RenderSettings? RenderSettings1 { get; set; }
    [SceneField] public RenderSettings? RenderSettings2 { get; set; }

    /// <summary>How the two looks are blended: 0 shows only the first, 1 only the second.</summary>
    [SceneField] public float Mixing { get; set; }
    [SceneField] public Light? MainLight { get; set; }
    [SceneField] public ShaderVariantCollection? PreloadShaders { get; set; }

    /// <summary>The look of a hunt or dungeon, which replaces the scene's two looks; null in the town.</summary>
    public RenderSettings? OverrideRenderSettings { get; set; }

    /// <summary>The shader manager of the loaded scene.</summary>
    public static ShaderManager? Find(World world) => world.FindByTag(nameof(ShaderManager))?.Get<ShaderManager>();

    public static void CalculateRenderSettings(RenderSettings dest, RenderSettings rs1, RenderSettings rs2, float mix) =>
        dest.SetToBlend(rs1, rs2, mix);

    public void UpdateShaders(double time)
    {
        if (_renderSettings is not { } look) return;
        var values = World.ShaderGlobals.Values;
        foreach (var (property, value) in _properties) values.Set(property, value(look, GlobalRenderSettings, time));
        values.Set(_lights, look.LightsParams);
        MainLight?.Transform.Euler = look.LightEuler;
    }

    protected override void OnCreated()
    {
        if (World.Graphics is { } graphics) PreloadShaders?.WarmUp(graphics);
    }

    protected override void OnFrame(float seconds)
    {
        _renderSettings ??= new();
        if (RenderSettings1 is { } first && RenderSettings2 is { } second)
            CalculateRenderSettings(_renderSettings, OverrideRenderSettings ?? first, OverrideRenderSettings ?? second, Mixing);
        UpdateShaders(World.Clock.Time);
    }

    private static Vector4 Of(double x, double y = 0, double z = 0, double w = 0) => new((float)x, (float)y, (float)z, (float)w);
    private static Vector4 Of(Color color) => new(color.R, color.G, color.B, color.A);
    private static Vector4 Squared(Color color) => Of(color * color);
}
