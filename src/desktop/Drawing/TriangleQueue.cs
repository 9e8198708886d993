namespace Moxa.Desktop.Drawing;

/// <summary>
/// Keeps a software renderer's queue short. It takes some 400 bytes for each triangle that waits to be painted, and keeps the room of
/// the longest queue that it ever had: over 100 MB for a town. So it gets them in portions, and paints one while it is given the next.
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

    /// <summary>Hears of triangles that were drawn.</summary>
    public void Add(int triangles)
    {
        if ((_triangles += triangles) >= Portion) Send();
    }

    /// <summary>Has what was drawn painted, and waits for the portion before it.</summary>
    public void Send()
    {
        var before = _lastPortion;
        (_lastPortion, _triangles) = (_fence(CommandsComplete, 0), 0);
        if (before == 0) return;
        _wait(before, FlushCommands, ulong.MaxValue);
        _delete(before);
    }
}
