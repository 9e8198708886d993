namespace Game.GameCamera;

/// <summary>Creates the kind of zoom that the scene asks for.</summary>
public sealed class CameraZoomFactory(CameraManager cameraManager) : IDisposable
{
    public enum Type
    {
        /// <summary>Moves the camera along its line of sight.</summary>
        Plain = 0,
        /// <summary>Moves the camera along the <see cref="Tavi_CameraPath"/> in the scene.</summary>
        Curve = 1,
        /// <summary>
        /// Like <see cref="Plain"/>, but a near camera looks more from the side, and after the zoom a camera that is very near or very far
        /// eases back to a medium distance.
        /// </summary>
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
