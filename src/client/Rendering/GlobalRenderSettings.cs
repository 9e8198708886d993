using System.Numerics;
using Moxa.Engine.Loading;

namespace Game.Rendering;

/// <summary>The settings of wind, grass and water that all looks of a scene share.</summary>
public sealed record GlobalRenderSettings : ISettings
{
    public float Curvature { get; init; }
    public float WindSpeed { get; init; }
    /// <summary>The frequencies of the two waves that sway the leaves. A value of 1 means one wave in two seconds.</summary>
    public Vector2 WindFrequencies { get; init; }
    public float GrassWobble { get; init; }
    public float GrassLeanX { get; init; }
    public float GrassLeanY { get; init; }
    public float GrassLighting { get; init; }
    public float FoamSpeed { get; init; }
    public float WobblePhaseStrength { get; init; }
    public float WobbleWaveDensity { get; init; }
    public float WobbleSpeed { get; init; }
    public float SurfaceDensity { get; init; }
    public float SurfaceDensity2 { get; init; }
    public float SurfaceSpeed { get; init; }
    public float SurfaceWobbleFrequency { get; init; }
    public float CropsWobble { get; init; }
    public float CropsLeanX { get; init; }
    public float CropsLeanY { get; init; }
    public float CropsScale { get; init; }
}
