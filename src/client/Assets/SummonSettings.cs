/*
 * Collects the timings, camera positions, shake strengths and trigger names for the scene in which
 * a cat is summoned. Nothing is calculated or checked here, so a zero or negative value reaches
 * the code that reads it unchanged. The values below apply to whatever the settings leave out.
 */
using System.Numerics;

namespace Game.Assets;

/// <summary>How a cat comes out of its box. Times are in seconds.</summary>
public sealed record SummonSettings
{
    public Vector3 CameraDefaultPosition { get; init; } = new(0, 12.5f, -29.3f);
    public Vector3 CameraFullscreenPosition { get; init; } = new(0, 9, -20);
    public Vector3 CameraSummonPosition { get; init; } = new(0, 15.5f, -35);
    public float AppearTime { get; init; } = 0.2f;
    public float AppearSpeed { get; init; } = 1.82f;
    public float TapMeTime { get; init; } = 1.5f;
    public float OpenBoxTime { get; init; } = 0.25f;
    public float BoxFadeOutTime { get; init; } = 0.3f;
    public float CatFadeInTime { get; init; } = 0.15f;
    public float CameraMoveTime { get; init; } = 0.2f;
    public int NumberOfTapToContinue { get; init; } = 3;
    public float CatShakeTime { get; init; } = 0.15f;
    public float CatShakePower { get; init; } = 0.03f;
    public int CatShakeVibrato { get; init; } = 1;
    public float PanelShakeTime { get; init; } = 0.2f;
    public float PanelShakePower { get; init; } = 20;
    public int PanelShakeVibrato { get; init; } = 2;
    /// <summary>
    /// The four trigger names are plain text, so the compiler can't notice if one no longer matches
    /// its trigger.
    /// </summary>
    public string AppearTriggerName { get; init; } = "Appear";
    public string TapMeTriggerName { get; init; } = "TapMe";
    public string TapTriggerName { get; init; } = "Tap";
    public string OpenTriggerName { get; init; } = "Open";
    public float FullScreenTime { get; init; } = 0.3f;
}
