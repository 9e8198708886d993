using Game.Managers;
using Moxa.Engine;
using Shared.Platform.Logger;

namespace Game.Rendering;

/// <summary>Adapts the graphics quality to the machine and to the player's choice.</summary>
public sealed class SetQualitySettings : Component
{
    public const string KeyHighQuality = "KeyHighQuality";

    /// <summary>With fewer frames a second than this, the quality is lowered.</summary>
    public const int LowQualityGraphicsThreshold = 20;

    /// <summary>Normal maps are used on machines with more memory than this, in megabytes.</summary>
    private const int BumpMemory = 2100;

    private static SetQualitySettings? _instance;
    private static bool _isDepthEnabled;
    private static bool _isDebugDepthEnabled;

    public static SetQualitySettings? Instance
    {
        get
        {
            if (_instance is null) Log.Error("SetQualitySettings instance not specified;");
            return _instance;
        }
    }

    public static bool IsHighQuality { get; set; }
    public static bool IsShadowEnabled { get; set; }
    public static bool IsDepthEnabled => _isDepthEnabled || _isDebugDepthEnabled;

    public bool IsBumpEnabled { get; set; }

    [SceneField] public int TargetFrameRate { get; set; } = 60;
    [SceneField] public int VerticalSync { get; set; } = 1;

    /// <summary>Stores whether the quality is high, and applies this choice.</summary>
    public static void SetQuality(bool high)
    {
        if (Instance is not { World.Preferences: var preferences }) return;
        preferences.Set(KeyHighQuality, high ? 1 : 0);
        preferences.Save();
        ApplyGameSettings();
    }

    /// <summary>Switches shadows and depth on or off, depending on the stored quality.</summary>
    public static void ApplyGameSettings()
    {
        if (Instance is not { World: var world }) return;
        IsHighQuality = IsShadowEnabled = _isDepthEnabled = world.Preferences.Get(KeyHighQuality, 1) == 1;
        world.ShaderGlobals.Switch("DISABLE_SHADOWS", !IsShadowEnabled);
        world.ShaderGlobals.Switch("GLOBAL_DISABLE_DEPTH", !_isDepthEnabled);
        // At the start there is no town yet.
        if (GameManager.Instance is { Cameras: { } cameras, GameAreaObject: { } town }) cameras.IsDepthEnabled = town.HasDarkness;
    }

    public static void DebugForceDepth(bool enable) => _isDebugDepthEnabled = enable;

    /// <summary>Applies the settings that depend on the machine and not on the player.</summary>
    public void ApplyEngineSettings()
    {
        IsBumpEnabled = World.Application.Memory > BumpMemory;
        (World.Screen.TargetFrameRate, World.Screen.VerticalSync) = (TargetFrameRate, VerticalSync);
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }
}
