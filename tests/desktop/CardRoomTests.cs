/*
 * Checks that a room which the garbage collector found is given back only by the next TidyUp, and
 * not at all once EndWindow has come between.
 */
using System.Runtime.CompilerServices;
using Moxa.Desktop.Drawing;

namespace DesktopTests;

public class CardRoomTests
{
    private static int _givenBack;

    private sealed class Room : CardRoom
    {
        protected override void GiveBack() => _givenBack++;
    }

    [Fact]
    public void What_the_game_forgets_gives_its_room_back_with_the_next_frame_unless_its_window_is_gone()
    {
        Forget();
        Assert.Equal(0, _givenBack);
        CardRoom.TidyUp();
        Assert.Equal(1, _givenBack);

        Forget();
        CardRoom.EndWindow();
        CardRoom.TidyUp();
        Assert.Equal(1, _givenBack);
    }

    /// <summary>
    /// Neither method may be inlined: a reference left in the caller's frame could keep the room
    /// alive through the collection.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Forget()
    {
        Make();
        GC.Collect();
        GC.WaitForPendingFinalizers();

        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Make() => _ = new Room();
    }
}
