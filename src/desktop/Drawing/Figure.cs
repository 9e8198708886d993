using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The bones and the face of one animated model on screen.</summary>
internal sealed class Figure(Skeleton skeleton)
{
    private readonly Matrix4x4[] _bones = new Matrix4x4[skeleton.Count];
    private Pose _pose;
    private bool _isPosed;

    public Expression Expression { get; set; }

    /// <summary>Where its expression stands on the sheet of faces: two beside each other, four rows.</summary>
    public Vector2 Cell => new((int)Expression % 2 * 0.5f, (int)Expression / 2 * 0.25f);

    public ReadOnlySpan<Matrix4x4> Bones => _bones;

    public void Take(Clips clips, in Pose pose)
    {
        if (_isPosed && pose == _pose) return;
        (_pose, _isPosed) = (pose, true);
        skeleton.Bend(clips, pose, _bones);
    }
}
