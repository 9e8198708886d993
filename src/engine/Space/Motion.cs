using System.Numerics;

namespace Moxa.Engine.Space;

/// <summary>Moves a value towards another one over several frames.</summary>
public static class Motion
{
    /// <summary>Moves a value by at most one step, and ends exactly on the target.</summary>
    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.CopySign(step, to - from);

    /// <inheritdoc cref="MoveTowards(float, float, float)"/>
    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var distance = Vector3.Distance(from, to);
        return distance <= step ? to : from + (to - from) * (step / distance);
    }

    /// <summary>Turns a rotation by at most some degrees, and ends exactly on the target.</summary>
    public static Quaternion TurnTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angles.Between(from, to);
        return angle <= degrees ? to : Quaternion.Slerp(from, to, degrees / angle);
    }

    /// <summary>Interpolates between two values as t goes from 0 to 1, with a soft start and end.</summary>
    public static float SmoothStep(float from, float to, float t)
    {
        t = Math.Clamp(t, 0, 1);
        return from + (to - from) * t * t * (3 - 2 * t);
    }

    /// <summary>
    /// Moves a value by one frame, like a spring that never swings past its target. The value
    /// arrives after about the smooth time, in seconds.
    /// </summary>
    public static float Damp(float from, float to, ref float velocity, float smoothTime, float seconds)
    {
        var v = new Vector3(velocity, 0, 0);
        var result = Damp(new Vector3(from, 0, 0), new Vector3(to, 0, 0), ref v, smoothTime, seconds).X;
        velocity = v.X;
        return result;
    }

    /// <inheritdoc cref="Damp(float, float, ref float, float, float)"/>
    public static Vector3 Damp(Vector3 from, Vector3 to, ref Vector3 velocity, float smoothTime, float seconds)
    {
        // The exact solution of a critically damped spring, so that it is stable for every length of a frame.
        var omega = 2 / MathF.Max(smoothTime, 0.0001f);
        var decay = MathF.Exp(-omega * seconds);
        var offset = from - to;
        var pull = velocity + offset * omega;
        velocity = (velocity - pull * (omega * seconds)) * decay;
        return to + (offset + pull * seconds) * decay;
    }
}
