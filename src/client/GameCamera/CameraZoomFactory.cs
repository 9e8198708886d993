namespace Game.GameCamera;

/// <summary>Makes the way in which the camera zooms.</summary>
public sealed class CameraZoomFactory(CameraManager cameraManager) : IDisposable
{
    public enum Type
    {
        /// <summary>Nearer and farther along the line of sight.</summary>
        Plain = 0,
        /// <summary>The same; the camera looks more from the side when it is near, and comes back from the extremes.</summary>
        Adjust = 2,
    }

    public CameraZoom Camera { get; private set; } = null!;
    public bool IsPlainCamera => Camera.CameraType == Type.Plain;
    public bool IsAdjustCamera => Camera.CameraType == Type.Adjust;
    public bool IsZooming => Camera.IsZooming;

    public void CreateCamera(Type type) => Camera = type == Type.Adjust ? new AdjustCameraZoom(cameraManager) : new CameraZoom(cameraManager);

    public void Dispose() => Camera.Dispose();
}
