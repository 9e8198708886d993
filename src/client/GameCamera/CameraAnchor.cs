using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>A camera's position, rotation and field of view.</summary>
public sealed record CameraAnchorData
{
    public CameraAnchorData() { }

    public CameraAnchorData(Camera camera) =>
        (Position, Rotation, Fov) = (camera.Transform.Position, camera.Transform.Rotation, camera.FieldOfView);

    public string Id { get; set; } = "";
    /// <summary>The vertical field of view in degrees.</summary>
    public float Fov { get; set; } = 30;
    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
}

/// <summary>Marks a place in a scene from which a camera may look.</summary>
public sealed class CameraAnchor : Component
{
    private readonly CameraAnchorData _data = new();

    public CameraAnchorData Data
    {
        get
        {
            (_data.Position, _data.Rotation) = (Transform.Position, Transform.Rotation);
            return _data;
        }
    }
}
