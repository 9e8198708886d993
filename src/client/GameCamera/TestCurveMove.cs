using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Space;

namespace Game.GameCamera;

/// <summary>Tries out a camera path: moves the target along the first segment, while this object turns towards the look point.</summary>
public sealed class TestCurveMove : Component
{
    private const float TurnSpeed = 10;

    private float _time;

    [SceneField] public Tavi_CameraPath Path { get; set; } = null!;
    [SceneField] public SceneObject Target { get; set; } = null!;
    [SceneField] public SceneObject LookPoint { get; set; } = null!;
    [SceneField] public float MoveSpeed { get; set; } = 1;
    [SceneField] public bool Move { get; set; }

    /// <summary>Puts the target back to the start of the segment.</summary>
    public void Back()
    {
        _time = 0;
        Place();
    }

    protected override void OnFrame(float seconds)
    {
        if (!Move) return;
        _time += seconds;
        Place();
        var wanted = Angles.LookRotation(LookPoint.Transform.Position - Transform.Position);
        Transform.Rotation = Quaternion.Lerp(Transform.Rotation, wanted, MathF.Min(seconds * TurnSpeed, 1));
    }

    private void Place() => Target.Transform.Position = Path.GetBezierPosition(0, _time * MoveSpeed);
}
