using Moxa.Engine;
using Moxa.Engine.Animation;

namespace Game.Utility;

/// <summary>Decides what happens to a tween's target when the tween ends. Each method replaces the tween's completion handler.</summary>
public static class TweenExtensions
{
    extension(Tween tween)
    {
        private SceneObject? TargetObject => tween.Target as SceneObject ?? (tween.Target as Component)?.Object;

        /// <param name="immediate">Whether to destroy the object immediately when the tween ends, and not when the frame ends.</param>
        public Tween OnCompleteDestroyTarget(bool immediate = false, Action? beforeDestroy = null) => tween.OnComplete(() =>
        {
            beforeDestroy?.Invoke();
            tween.TargetObject?.Destroy(immediate);
        });

        /// <summary>Disables the component that the tween changes, when the tween ends.</summary>
        public Tween OnCompleteDisableTarget(Action? beforeDisable = null) => tween.OnComplete(() =>
        {
            beforeDisable?.Invoke();
            if (tween.Target is Component component) component.Enabled = false;
        });

        public Tween OnCompleteSetTargetActive(bool isActive, Action? before = null) => tween.OnComplete(() =>
        {
            before?.Invoke();
            tween.TargetObject?.SetActive(isActive);
        });
    }
}
