using System.Collections.Concurrent;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// A resource on the graphics card. It is freed when it is disposed, or after its owner was garbage collected: then in the next frame,
/// since OpenGL may only be called from the window's thread.
/// </summary>
internal abstract class GpuResource : IDisposable
{
    private static readonly ConcurrentQueue<GpuResource> _collected = [];
    private static int _windows;

    private readonly int _window = _windows;

    ~GpuResource() => _collected.Enqueue(this);

    /// <summary>False once the window that the resource was made for has closed.</summary>
    public bool IsThere => _window == _windows;

    /// <summary>To be called when the window closes: all resources are lost with it.</summary>
    public static void EndWindow() => _windows++;

    /// <summary>Frees the resources whose owners were garbage collected. To be called once a frame.</summary>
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
