using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The skinning matrices and the facial expression of one animated model.</summary>
internal sealed class Figure(Skeleton skeleton)
{
    private readonly Matrix4x4[] _bones = new Matrix4x4[skeleton.Count];
    private Pose _pose;
    private bool _isPosed;

    public Expression Expression { get; set; }

    /// <summary>The texture offset of the expression: the texture of faces has two columns and four rows.</summary>
    public Vector2 Cell => new((int)Expression % 2 * 0.5f, (int)Expression / 2 * 0.25f);

    public ReadOnlySpan<Matrix4x4> Bones => _bones;

    public void Take(Clips clips, in Pose pose)
    {
        if (_isPosed && pose == _pose) return;
        (_pose, _isPosed) = (pose, true);
        skeleton.Bend(clips, pose, _bones);
    }
}
