using System.Collections.Concurrent;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// Memory on the graphics card. It is freed when it is disposed, or when its owner is garbage collected:
/// then it waits for the next frame, since only the window's own thread may do it.
/// </summary>
internal abstract class GpuResource : IDisposable
{
    private static readonly ConcurrentQueue<GpuResource> _collected = [];
    private static int _windows;

    private readonly int _window = _windows;

    ~GpuResource() => _collected.Enqueue(this);

    /// <summary>False when it went with the window that it was made for.</summary>
    public bool IsThere => _window == _windows;

    /// <summary>The window closes, and all there is goes with it.</summary>
    public static void EndWindow() => _windows++;

    /// <summary>To be called once a frame.</summary>
    public static void FreeCollected()
    {
        while (_collected.TryDequeue(out var resource)) resource.Dispose();
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        if (IsThere) Free();
    }

    protected abstract void Free();
}
