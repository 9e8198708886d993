using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>Makes the camera on the same object render depth as well.</summary>
public sealed class CamDepth : Component
{
    protected override void OnCreated() => Object.Get<Camera>()!.KeepsDepth = true;
}
