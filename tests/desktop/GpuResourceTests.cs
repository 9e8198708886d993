/*
 * Checks when an unreachable resource is freed: the collection alone frees nothing, the next
 * FreeCollected does, and after EndWindow it no longer happens.
 */
using System.Runtime.CompilerServices;
using Moxa.Desktop.Drawing;

namespace DesktopTests;

public class GpuResourceTests
{
    private static int _freed;

    private sealed class Resource : GpuResource
    {
        protected override void Free() => _freed++;
    }

    [Fact]
    public void A_collected_resource_is_freed_with_the_next_frame_unless_its_window_is_gone()
    {
        Forget();
        Assert.Equal(0, _freed);
        GpuResource.FreeCollected();
        Assert.Equal(1, _freed);

        // This second resource is collected before EndWindow, so it is already waiting when the
        // window ends, and the count has to stay at 1.
        Forget();
        GpuResource.EndWindow();
        GpuResource.FreeCollected();
        Assert.Equal(1, _freed);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Forget()
    {
        Make();
        GC.Collect();
        GC.WaitForPendingFinalizers();

        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Make() => _ = new Resource();
    }
}
