namespace Moxa.Desktop.Drawing;

/// <summary>
/// Flushes the draw calls for a software renderer in portions. The renderer takes some 400 bytes for each triangle in its queue, and never
/// frees the memory of its longest queue: over 100 MB for a town. One portion is rasterised while the next one is queued.
/// </summary>
internal sealed unsafe class TriangleQueue
{
    public const int Portion = 16_000;

    private const uint CommandsComplete = 0x9117, FlushCommands = 1;

    private readonly delegate* unmanaged<uint, uint, nint> _fence =
        (delegate* unmanaged<uint, uint, nint>)GraphicsCard.Function("glFenceSync");
    private readonly delegate* unmanaged<nint, uint, ulong, uint> _wait =
        (delegate* unmanaged<nint, uint, ulong, uint>)GraphicsCard.Function("glClientWaitSync");
    private readonly delegate* unmanaged<nint, void> _delete = (delegate* unmanaged<nint, void>)GraphicsCard.Function("glDeleteSync");
    private nint _lastPortion;
    private int _triangles;

    /// <summary>Counts triangles that were drawn, and flushes when a portion is full.</summary>
    public void Add(int triangles)
    {
        if ((_triangles += triangles) >= Portion) Send();
    }

    /// <summary>Flushes the current portion, and waits until the one before it is rasterised.</summary>
    public void Send()
    {
        var before = _lastPortion;
        (_lastPortion, _triangles) = (_fence(CommandsComplete, 0), 0);
        if (before == 0) return;
        _wait(before, FlushCommands, ulong.MaxValue);
        _delete(before);
    }
}
