using System.Numerics;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>The places of all things in a picture, sent to the graphics card in one go.</summary>
internal sealed unsafe class InstanceBuffer
{
    // Where scene.vs expects them: a matrix takes four.
    private const uint FirstAttribute = 10;

    private Matrix4x4[] _places = new Matrix4x4[1024];
    private int _count;
    private int _room;
    private uint _buffer;

    public void Clear() => _count = 0;

    /// <summary>Adds places and tells where they begin.</summary>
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

    /// <summary>Lets the part that is about to be drawn find its places.</summary>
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
