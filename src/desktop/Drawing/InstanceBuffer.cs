using System.Numerics;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>The transforms of all instances of a pass, in one vertex buffer that is uploaded once.</summary>
internal sealed unsafe class InstanceBuffer
{
    // The attribute location in scene.vs; a matrix takes four of them.
    private const uint FirstAttribute = 10;

    private Matrix4x4[] _places = new Matrix4x4[1024];
    private int _count;
    private int _room;
    private uint _buffer;

    public void Clear() => _count = 0;

    /// <summary>Appends transforms, and returns the index of the first.</summary>
    public int Add(ReadOnlySpan<Matrix4x4> places)
    {
        while (_count + places.Length > _places.Length) Array.Resize(ref _places, _places.Length * 2);
        places.CopyTo(_places.AsSpan(_count));
        _count += places.Length;
        return _count - places.Length;
    }

    public void Upload()
    {
        fixed (Matrix4x4* places = _places)
        {
            if (_room < _places.Length)
            {
                if (_buffer != 0) Rlgl.UnloadVertexBuffer(_buffer);
                _buffer = Rlgl.LoadVertexBuffer(places, _places.Length * sizeof(Matrix4x4), true);
                _room = _places.Length;
            }
            else Rlgl.UpdateVertexBuffer(_buffer, places, _count * sizeof(Matrix4x4), 0);
        }
    }

    /// <summary>Points the bound vertex array at the transforms from an index on.</summary>
    public void Bind(int first)
    {
        Rlgl.EnableVertexBuffer(_buffer);
        for (var row = 0u; row < 4; row++)
        {
            Rlgl.EnableVertexAttribute(FirstAttribute + row);
            Rlgl.SetVertexAttribute(FirstAttribute + row, 4, Rlgl.FLOAT, false,
                sizeof(Matrix4x4), first * sizeof(Matrix4x4) + (int)row * sizeof(Vector4));
            Rlgl.SetVertexAttributeDivisor(FirstAttribute + row, 1);
        }
    }
}
