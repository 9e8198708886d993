using System.Numerics;
using Moxa.Engine;

namespace Game.GameCamera;

/// <summary>Edits the camera's rotation at the first two points of the path on the same object.</summary>
public sealed class Tavi_Camera_Wrap : Component
{
    private Tavi_CameraPath _path = null!;

    [SceneField] public Vector3 StartRotation { get; set; }
    [SceneField] public Vector3 EndRotation { get; set; }

    public void Link()
    {
        _path = Object.Get<Tavi_CameraPath>()!;
        (StartRotation, EndRotation) = (_path.Points[0].Euler, _path.Points[1].Euler);
    }

    public void UpdatePoints()
    {
        var points = _path.Points;
        _path.Path =
            new() { Points = [points[0] with { Euler = StartRotation }, points[1] with { Euler = EndRotation }, .. points.Skip(2)] };
    }
}
