using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>Makes its camera keep how far it is to what it sees.</summary>
public sealed class CamDepth : Component
{
    protected override void OnCreated() => Object.Get<Camera>()!.KeepsDepth = true;
}
