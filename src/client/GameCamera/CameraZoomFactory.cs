namespace Game.GameCamera;

/// <summary>Creates the kind of zoom that the scene asks for.</summary>
public sealed class CameraZoomFactory(CameraManager cameraManager) : IDisposable
{
    public enum Type
    {
        /// <summary>Nearer and farther along the line of sight.</summary>
        Plain = 0,
        /// <summary>Along the path that stands in the scene.</summary>
        Curve = 1,
        /// <summary>Like the plain one; the camera looks more from the side when it is near, and comes back from the extremes.</summary>
        Adjust = 2,
    }

    public CameraZoom Camera { get; private set; } = null!;
    public bool IsPlainCamera => Camera.CameraType == Type.Plain;
    public bool IsCurveCamera => Camera.CameraType == Type.Curve;
    public bool IsAdjustCamera => Camera.CameraType == Type.Adjust;
    public bool IsZooming => Camera.IsZooming;

    public void CreateCamera(Type type) => Camera = type switch
    {
        Type.Curve => new CurveCameraZoom(cameraManager),
        Type.Adjust => new AdjustCameraZoom(cameraManager),
        _ => new CameraZoom(cameraManager),
    };

    public void Dispose() => Camera.Dispose();
}
