using Game.App;
using Game.Managers;
using Game.Rendering;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Game.UI;

/// <summary>
/// Covers the window until the town is loaded, also while scenes change. Before the very first game, it asks for the player's consent.
/// </summary>
public sealed class LoadingScreen : UiComponent
{
    public const string AssetPath = "ui/popups/LoadingScreen";
    public const string GdprSaveKey = "IsGDPRAccepted";

    /// <summary>How far the loading icon turns in each frame, in degrees.</summary>
    private const float Turn = 5;

    private static LoadingScreen? _instance;
    private static Action? _handleStart;
    private static bool _isPerformanceTest;
    /// <summary>Seconds until the screen asks for consent. Meanwhile the game runs behind the screen, to measure the frame rate.</summary>
    private static float _performanceTestDuration = 1;

    [SceneField] private Image _picture = null!, _loading = null!;
    [SceneField] private Label _info = null!;
    [SceneField] private SceneObject _gdprRoot = null!, _copied = null!;

    private CanvasGroup _canvasGroup = null!;
    private Tween? _fade;
    private float _angle;

    [SceneField] public Color OnlineColor { get; set; } = Color.White;
    [SceneField] public Color OfflineColor { get; set; } = Color.White;

    /// <summary>Seconds that the screen takes to fade in or out.</summary>
    [SceneField] public float FadeDuration { get; set; } = 1;

    /// <summary>Whether the loading screen keeps the player from the game. False as soon as the screen begins to fade out.</summary>
    public static bool IsCovering => _instance is { _canvasGroup.TakesHits: true };

    public static void Show(World world, bool animate)
    {
        if (_instance is not null) return;
        if (SceneFile.Find(AssetPath) is { } file) world.Loader.Create(file).Get<LoadingScreen>()!.FadeIn(animate);
        else Log.Error($"Invalid asset: {AssetPath}");
    }

    public static void Hide(bool animate) => _instance?.FadeOut(animate);

    /// <summary>Sets the line of text at the edge of the screen. A click on the line copies its text.</summary>
    public static void SetText(string text)
    {
        if (_instance is { } screen) screen._info.Text = text;
    }

    public static void BecomeOffline()
    {
        if (_instance is { } screen) screen._loading.Color = screen.OfflineColor;
    }

    /// <summary>
    /// Call this when everything is loaded. The game starts at once or, if the player hasn't given consent yet, after they have done so.
    /// </summary>
    public static void LoadingComplete(Action handleStart)
    {
        _handleStart = handleStart;
        if (_instance is not { } screen) handleStart();
        else if (screen.World.Preferences.Has(GdprSaveKey)) screen.FinalizeLoading();
        else _isPerformanceTest = true;
    }

    public void OnAcceptGdprClick()
    {
        _gdprRoot.SetActive(false);
        World.Preferences.Set(GdprSaveKey, 1);
        World.Preferences.Save();
        if (GameManager.Instance?.Object.Get<FpsMonitor>() is { AvgFps: < SetQualitySettings.LowQualityGraphicsThreshold })
            SetQualitySettings.SetQuality(false);
        Run(Finish());

        IEnumerator<Wait> Finish()
        {
            yield return Wait.Frame;
            FinalizeLoading();
        }
    }

    public void OnPrivatePolicyClick() => WebAddresses.ShowPrivacy(World);
    public void OnTermsOfServiceClick() => WebAddresses.ShowTermsOfService(World);

    public void OnUserIdClick()
    {
        World.Application.Clipboard = _info.Text;
        _copied.SetActive(true);
    }

    protected override void OnCreated()
    {
        if (_instance is not null)
        {
            Object.Destroy();
            return;
        }
        _instance = this;
        _canvasGroup = Object.Get<CanvasGroup>()!;
        _loading.Color = OnlineColor;
        if (_picture.Sprite is { } title) World.Graphics?.Prepare(title.Texture);
        World.Scenes.Keep(Object);
    }

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }

    protected override void OnFrame(float seconds)
    {
        _loading.Transform.Euler = new(0, 0, -_angle);
        _angle += Turn;
        if (!_isPerformanceTest || (_performanceTestDuration -= seconds) >= 0) return;
        _isPerformanceTest = false;
        _gdprRoot.SetActive(true);
        _loading.Object.SetActive(false);
    }

    private void FadeIn(bool animate)
    {
        _canvasGroup.Alpha = animate ? 0 : 1;
        if (animate) Fade(1);
    }

    private void FadeOut(bool animate)
    {
        // Let clicks through during the fade, because the town behind the screen can already be played.
        _canvasGroup.TakesHits = false;
        if (animate) Fade(0).OnComplete(Release);
        else Release();
    }

    private Tween Fade(float end)
    {
        _fade?.Kill();
        return _fade = _canvasGroup.FadeTo(end, FadeDuration).Ease(Ease.Linear);
    }

    private void Release()
    {
        _instance = null;
        Object.SetActive(false);
        Object.Destroy();
        // The picture takes a lot of memory, and won't be needed again soon.
        _picture.Sprite?.Texture.Release();
    }

    private void FinalizeLoading()
    {
        FadeOut(animate: true);
        _handleStart?.Invoke();
    }
}
