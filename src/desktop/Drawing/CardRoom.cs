using System.Collections.Concurrent;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// Room on the graphics card that a thing of the game takes up. It is given back when somebody says so, or when the thing is
/// forgotten: then it waits for the next frame, since only the window's own thread may do it.
/// </summary>
internal abstract class CardRoom : IDisposable
{
    private static readonly ConcurrentQueue<CardRoom> _forgotten = [];
    private static int _windows;

    private readonly int _window = _windows;

    ~CardRoom() => _forgotten.Enqueue(this);

    /// <summary>False when it went with the window that it was made for.</summary>
    public bool IsThere => _window == _windows;

    /// <summary>The window closes, and all there is goes with it.</summary>
    public static void EndWindow() => _windows++;

    /// <summary>To be called once a frame.</summary>
    public static void TidyUp()
    {
        while (_forgotten.TryDequeue(out var room)) room.Dispose();
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        if (IsThere) GiveBack();
    }

    protected abstract void GiveBack();
}
