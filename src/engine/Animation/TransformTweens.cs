using System.Numerics;

namespace Moxa.Engine.Animation;

/// <summary>Tweens of a transform. Each ends without its callback when the object is destroyed.</summary>
public static class TransformTweens
{
    extension(Transform transform)
    {
        /// <summary>Moves the object to a position in world space.</summary>
        public Tween MoveTo(Vector3 end, float seconds) =>
            transform.World.Tweens.To(() => transform.Position, place => transform.Position = place, end, seconds).On(transform);

        public Tween ScaleTo(Vector3 end, float seconds) =>
            transform.World.Tweens.To(() => transform.LocalScale, scale => transform.LocalScale = scale, end, seconds).On(transform);

        /// <summary>Moves the object to a position in world space, in arcs of this height.</summary>
        public Tween JumpTo(Vector3 end, float height, float seconds, int jumps = 1)
        {
            Vector3? start = null;
            return transform.Run(seconds, t =>
            {
                var inArc = t * jumps % 1;
                transform.Position = Vector3.Lerp(start ??= transform.Position, end, t) + Vector3.UnitY * height * 4 * inArc * (1 - inArc);
            });
        }

        /// <summary>A damped oscillation of the scale that ends where it began.</summary>
        public Tween PunchScale(Vector3 punch, float seconds, int swings = 3) =>
            transform.Displace(seconds, t => punch * Swing(t, swings), step => transform.LocalScale += step);

        public Tween PunchPosition(Vector3 punch, float seconds, int swings = 3) =>
            transform.Displace(seconds, t => punch * Swing(t, swings), step => transform.LocalPosition += step);

        /// <summary>A damped, irregular oscillation along each axis that ends where it began.</summary>
        public Tween ShakePosition(Vector3 strength, float seconds, int swings = 10) =>
            transform.Displace(seconds, t => strength * Tremble(t, swings), step => transform.LocalPosition += step);

        /// <param name="degrees">The largest angle about each of the object's own axes.</param>
        public Tween ShakeRotation(Vector3 degrees, float seconds, int swings = 10) =>
            transform.Displace(seconds, t => degrees * Tremble(t, swings), step => transform.LocalEuler += step);

        private Tween Run(float seconds, Action<float> show) => transform.World.Tweens.Run(show, seconds).Ease(Ease.Linear).On(transform);

        /// <summary>
        /// Adds the change since the last frame instead of setting a value, so that several
        /// tweens, or a layout, can move the object at once.
        /// </summary>
        private Tween Displace(float seconds, Func<float, Vector3> offsetAt, Action<Vector3> move)
        {
            var shown = Vector3.Zero;
            return transform.Run(seconds, t =>
            {
                var offset = offsetAt(t);
                move(offset - shown);
                shown = offset;
            });
        }
    }

    private static float Swing(float t, float swings) => MathF.Sin(t * swings * MathF.PI) * (1 - t);

    // Each axis has a frequency of its own, so that the movement looks random.
    private static Vector3 Tremble(float t, int swings) => new(Swing(t, swings), Swing(t, swings * 1.37f), Swing(t, swings * 0.79f));
}
