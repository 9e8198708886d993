/*
 * Runs the summon as one routine of three lazy steps, Appear, WaitForTaps and OpenBox, each of
 * which starts only when the one before has run out. Knocks come from outside the routine:
 * PointerDown calls TapBox, which raises _tapCount, and WaitForTaps checks that count every frame.
 * OnOpen calls ResetSummon for any cat, and then StartSummon if the content has no cat yet. The
 * box and the cat each have a picture and a camera, which ShowBox and FadeCat switch together.
 */
using System.Numerics;
using Game.Managers;
using Game.Sound;
using Game.UI.CatsUi.CatViewElements;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.CatsUi;

/// <summary>
/// The summon: a box drops, the player knocks, the box falls open. All of this is only animation. A single command at the end pays the
/// tokens and creates the cat, so nothing is lost if the game ends half-way.
/// </summary>
public sealed partial class CatViewPopup
{
    /// <summary>Marks the closed box on the screen, so that scripts can find it.</summary>
    [SceneField] private SceneObject _boxDefault = null!;
    [SceneField] private CanvasGroup _catImage = null!;
    [SceneField] private CanvasGroup _boxImage = null!;
    [SceneField] private SummonLights _lights = null!;
    [SceneField] private Particles _appearBoxFx = null!;
    [SceneField] private Particles _tapFx = null!;
    [SceneField] private SceneObject _tapMeFx = null!;
    [SceneField] private Particles _openBoxFx = null!;

    /// <summary>
    /// Set only when the command succeeds, and cleared when the card closes. While it is set,
    /// LeaveFor only closes the card, and OnClosed allows the cat to leave its house.
    /// </summary>
    private Cat? _summonedCat;
    private Routine? _summonRoutine;
    private Tween? _boxFade;
    /// <summary>
    /// Knocks during the drop raise this too, but WaitForTaps starts again from zero.
    /// </summary>
    private int _tapCount;
    private float _waitingTime;

    /// <summary>
    /// The search includes inactive objects, because ShowBox may have switched the box off.
    /// </summary>
    private SummonBox Box => field ??= _catView.Stage.Object.InChildren<SummonBox>(inactive: true)!;

    private void ResetSummon()
    {
        _summonRoutine?.Stop();
        _boxFade?.Kill();
        _lights.Reset();
        foreach (var effect in (ReadOnlySpan<Particles>)[_appearBoxFx, _tapFx, _openBoxFx, _strokeFx]) effect.Clear();
        _tapMeFx.SetActive(false);
        _boxDefault.SetActive(false);
        ShowBox(false);
        FadeCat(1);
    }

    private void ShowBox(bool isShown)
    {
        _boxImage.Alpha = isShown ? 1 : 0;
        Box.Object.SetActive(isShown);
        _catView.BoxCamera.Object.SetActive(isShown);
    }

    /// <summary>
    /// This is also the step of a tween in OpenBox: the cat's camera stays off until the alpha
    /// rises above zero.
    /// </summary>
    private void FadeCat(float alpha)
    {
        _catImage.Alpha = alpha;
        _catView.RenderCamera.Object.SetActive(alpha > 0);
    }

    private void StartSummon()
    {
        View = ViewState.Summon;
        _controls.SetActive(false);
        FadeCat(0);
        MoveCameras(Settings.CameraSummonPosition, 0);
        ShowBox(true);
        _lights.Dim();
        _summonRoutine = Run(Appear().Concat(WaitForTaps()).Concat(OpenBox()).GetEnumerator());
    }

    private IEnumerable<Wait> Appear()
    {
        _boxDefault.SetActive(true);
        // The box calls this when it lands, 0.7 seconds after the trigger at speed 1 or 0.35 at
        // speed 2, so the effect keeps time with any speed.
        Box.Landed = _appearBoxFx.Play;
        Box.Trigger(Settings.AppearTriggerName, Settings.AppearSpeed);
        Play(SoundGeneralHolder.Instance?.DropBoxWithCat);
        yield return Wait.Seconds(Settings.AppearTime);
    }

    private IEnumerable<Wait> WaitForTaps()
    {
        (_tapCount, _waitingTime) = (0, 0);
        _tapMeFx.SetActive(true);
        while (_tapCount < Settings.NumberOfTapToContinue)
        {
            yield return Wait.Frame;
            _waitingTime += World.Clock.Delta;
            // Each knock zeroes the time, so the box fidgets only after TapMeTime seconds without
            // one.
            if (_waitingTime < Settings.TapMeTime) continue;
            _waitingTime = 0;
            Box.Trigger(Settings.TapMeTriggerName);
            _tapMeFx.SetActive(true);
        }
        _tapMeFx.SetActive(false);
    }

    private void TapBox(Vector2 pixel)
    {
        _waitingTime = 0;
        _tapCount++;
        _tapMeFx.SetActive(false);
        Box.Trigger(Settings.TapTriggerName);
        Play(SoundGeneralHolder.Instance?.TapOnBoxWithCat);
        PlayAt(_tapFx, pixel);
    }

    private IEnumerable<Wait> OpenBox()
    {
        _boxDefault.SetActive(false);
        Box.Trigger(Settings.OpenTriggerName);
        Play(SoundGeneralHolder.Instance?.OpenBoxWithCat);
        _openBoxFx.Play();
        _lights.Present(Content);
        // The model must be set up before the animator and the figure are used below.
        ShowModel();
        _catView.Animator?.Trigger("JumpHappy");
        World.Tweens.Run(FadeCat, Settings.CatFadeInTime).On(this);
        if (_catView.Anchor is { } figure)
        {
            var size = figure.LocalScale;
            figure.LocalScale = size / 2;
            figure.ScaleTo(size, Settings.CatFadeInTime * 2).Ease(Ease.OutBack);
        }
        yield return Wait.Seconds(Settings.OpenBoxTime);

        MoveCameras(Settings.CameraDefaultPosition, Settings.CameraMoveTime);
        // The box and its camera stay active until the picture has faded out.
        _boxFade = World.Tweens.Run(part => _boxImage.Alpha = 1 - part, Settings.BoxFadeOutTime).On(this).OnComplete(() => ShowBox(false));
        _lights.Raise();
        // This is null if there is no house for the cat or the command gives no result. The card
        // then closes without showing the panels.
        if (SummonCat() is not { } cat)
        {
            SimpleClose();
            yield break;
        }
        // This also sets View to Default, so presses no longer count as knocks.
        SetDefaultView(cat);
        _catView.Stage.Anchor.PunchScale(Vector3.UnitY * Settings.CatShakePower, Settings.PanelShakeTime, Settings.CatShakeVibrato);
    }

    private Cat? SummonCat()
    {
        var model = Content.Model!;
        if (GameManager.GameArea.Buildings.GetHouseForCat(model) is not { } house) return null;
        if (GameManager.Instance.StateProcessor.Update(new Cat.Summon(model, house)) is not { } summon) return null;
        AnalyticsHub.Instance?.TrackCatSummon(model.Name);
        HudPanel.AddFlyingItems(summon.Reward, Object);
        return _summonedCat = summon.Cat;
    }
}
