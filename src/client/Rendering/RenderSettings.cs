using System.Numerics;
using System.Reflection;
using System.Text.Json.Serialization;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Space;

namespace Game.Rendering;

/// <summary>How a scene looks: its light, fog, water and colours. Tints are in sRGB, not linear.</summary>
public sealed class RenderSettings : ISettings
{
    private const int LightCount = 4;

    /// <summary>For each property, a function that sets it in the first settings to a blend of the second and the third settings.</summary>
    private static readonly Action<RenderSettings, RenderSettings, RenderSettings, float>[] _blends =
        [.. typeof(RenderSettings).GetProperties().Where(p => p.CanWrite && p.Name != nameof(LightEuler))
            .Select(BlendOf).OfType<Action<RenderSettings, RenderSettings, RenderSettings, float>>()];

    private bool _isLightsOverride;

    /// <summary>The position (x, y, z) and range of a lamp for which the scene has no settings.</summary>
    public static Vector4 DefaultLightParam { get; } = new(0, 0, 0, 20);

    public float DiffuseMultiplier { get; set; }
    public float AmbientMultiplier { get; set; }
    public Color DiffuseTint { get; set; }
    public Color DiffuseShadowTint { get; set; }
    public Color AmbientTint { get; set; }
    public Color SkyTint { get; set; }

    /// <summary>The direction of the sunlight, in degrees.</summary>
    public Vector3 LightEuler { get; set; }

    public float StartFogDistance { get; set; }
    public float MaxDensityFogDistance { get; set; }
    public Color StartFogColor { get; set; }
    public Color MaxDensityFogColor { get; set; }

    public float WaterWaveSpeed { get; set; } = 0.3f;
    public float WaterWaveDensity { get; set; } = 2.5f;
    public float WaterWaveTiling { get; set; } = 100;
    public float WaterWaveHeight { get; set; } = 1;

    /// <summary>The brightness where no lamp reaches.</summary>
    public float LightsMinTreshold { get; set; } = 0.3f;

    public Vector3 WindStrength { get; set; }
    public float FoamCutout { get; set; }
    public float WobbleGlobalStrength { get; set; }
    public float CausticsStrength { get; set; }
    public float CausticsFrequency { get; set; }
    public float CausticsFrequencyDepth { get; set; }
    public float SurfaceThreshold { get; set; }
    public float SurfaceWobbleFrequency { get; set; }
    public float SurfaceWobbleStrength { get; set; }

    public float RedMultiplier { get; set; } = 1;
    public float RedOffset { get; set; }
    public float RedMin { get; set; }
    public float RedMax { get; set; }
    public float GreenMultiplier { get; set; } = 1;
    public float GreenOffset { get; set; }
    public float GreenMin { get; set; }
    public float GreenMax { get; set; }
    public float BlueMultiplier { get; set; } = 1;
    public float BlueOffset { get; set; }
    public float BlueMin { get; set; }
    public float BlueMax { get; set; }

    /// <summary>The lamps of the scene, used unless they are overridden.</summary>
    [JsonInclude, JsonPropertyName("lights")]
    private Vector4[] RegularLightsParams { get; init; } = NoLights();

    [JsonIgnore]
    public Vector4[] OverrideLightsParams { get; } = NoLights();

    /// <summary>The lamps in use: the overriding ones or the regular ones.</summary>
    [JsonIgnore]
    public Vector4[] LightsParams => _isLightsOverride ? OverrideLightsParams : RegularLightsParams;

    /// <summary>
    /// Sets an overriding lamp's position and range, and uses the overriding lamps until <see cref="ResetOverrideLight"/>.
    /// </summary>
    public void OverrideLight(int index, Vector4 vector)
    {
        if (!IsLight(index)) return;
        _isLightsOverride = true;
        OverrideLightsParams[index] = vector;
    }

    /// <summary>The lamp's current position, with the range from the scene's own lamps.</summary>
    public Vector4 GetLightParams(int index) =>
        IsLight(index) ? LightsParams[index] with { W = RegularLightsParams[index].W } : DefaultLightParam;

    public void ResetOverrideLight() => _isLightsOverride = false;

    /// <summary>Sets all values to a blend of two other settings.</summary>
    public void SetToBlend(RenderSettings rs1, RenderSettings rs2, float mix)
    {
        mix = Math.Clamp(mix, 0, 1);
        foreach (var blend in _blends) blend(this, rs1, rs2, mix);
        LightEuler = Angles.FromRotation(Quaternion.Slerp(Angles.ToRotation(rs1.LightEuler), Angles.ToRotation(rs2.LightEuler), mix));
        for (var i = 0; i < LightCount; i++) LightsParams[i] = Vector4.Lerp(rs1.LightsParams[i], rs2.LightsParams[i], mix);
    }

    private static bool IsLight(int index) => index is >= 0 and < LightCount;

    private static Vector4[] NoLights() => [.. Enumerable.Repeat(DefaultLightParam, LightCount)];

    private static Action<RenderSettings, RenderSettings, RenderSettings, float>? BlendOf(PropertyInfo value) =>
        value.PropertyType == typeof(float) ? BlendOf<float>(value, float.Lerp)
        : value.PropertyType == typeof(Vector3) ? BlendOf<Vector3>(value, Vector3.Lerp)
        : value.PropertyType == typeof(Color) ? BlendOf<Color>(value, Color.Lerp)
        : null;

    private static Action<RenderSettings, RenderSettings, RenderSettings, float> BlendOf<T>(PropertyInfo value, Func<T, T, float, T> lerp)
    {
        var get = value.GetMethod!.CreateDelegate<Func<RenderSettings, T>>();
        var set = value.SetMethod!.CreateDelegate<Action<RenderSettings, T>>();
        return (into, a, b, t) => set(into, lerp(get(a), get(b), t));
    }
}
