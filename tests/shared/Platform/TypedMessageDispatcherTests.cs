/*
 * Checks which listeners a TypedMessageDispatcher calls for a message, in what order, and what
 * happens when listeners change, fail or dispatch again during the service. Listeners write to
 * _heard, so each test compares one list that shows both who was called and when.
 */
using Shared.Platform.Messages;

namespace SharedTests.Platform;

public class TypedMessageDispatcherTests
{
    private interface INoise;
    private class Sound;
    /// <summary>
    /// Can be heard as itself, as INoise, as Sound and as object, which gives the order test four
    /// steps.
    /// </summary>
    private sealed class Purr : Sound, INoise;
    private readonly record struct Meow(int Loudness);

    private readonly TypedMessageDispatcher _dispatcher = new();
    private readonly List<string> _heard = [];

    [Fact]
    public void Listeners_of_the_closest_type_are_called_first()
    {
        // Registered from the farthest type to the closest, so the expected order can't come from
        // the order of registration.
        _dispatcher.Listen<object>(_ => _heard.Add("object"));
        _dispatcher.Listen<Sound>(_ => _heard.Add("sound"));
        _dispatcher.Listen<INoise>(_ => _heard.Add("noise"));
        _dispatcher.Listen<Purr>(_ => _heard.Add("purr"));
        _dispatcher.Listen<Meow>(meow => _heard.Add($"meow {meow.Loudness}"));
        _dispatcher.Dispatch(new Purr());
        _dispatcher.Dispatch(new Meow(3));
        Assert.Equal(["purr", "noise", "sound", "object", "meow 3", "object"], _heard);
    }

    [Fact]
    public void Changes_made_while_a_set_is_served_count_from_the_next_message_on()
    {
        // Declared ahead because the first listener uses both, and they are filled before Dispatch
        // runs it.
        Action? stopSecond = null;
        Action? stopFirst = null;
        stopFirst = _dispatcher.Listen<Purr>(_ =>
        {
            _heard.Add("first");
            stopFirst!();
            stopSecond!();
            _dispatcher.Listen<Purr>(_ => _heard.Add("late"));
            _dispatcher.Listen<object>(_ => _heard.Add("object"));      // Listeners to a base type are called later.
        });
        stopSecond = _dispatcher.Listen<Purr>(_ => _heard.Add("second"));
        _dispatcher.Dispatch(new Purr());
        // "second" is still heard although it was just removed, and "late" isn't, because the set
        // for Purr was fixed when its service began. The set for object is served later and so
        // includes the new listener.
        Assert.Equal(["first", "second", "object"], _heard);
        _heard.Clear();
        _dispatcher.Dispatch(new Purr());
        Assert.Equal(["late", "object"], _heard);
    }

    [Fact]
    public void A_failing_listener_doesnt_stop_the_others()
    {
        List<Exception> failures = [];
        _dispatcher.Listen<Purr>(_ => throw new InvalidOperationException("hiss"));
        _dispatcher.Listen<Purr>(_ => _heard.Add("second"));
        // The handler receives the exception, and the service goes on with the next listener.
        _dispatcher.Dispatch(new Purr(), failures.Add);
        Assert.Equal(["second"], _heard);
        Assert.Equal("hiss", Assert.Single(failures).Message);
    }

    [Fact]
    public void A_message_inside_a_message_of_the_same_type_may_bring_new_listeners()
    {
        _dispatcher.Listen<Meow>(meow =>
        {
            _heard.Add($"{meow.Loudness}");
            if (meow.Loudness == 0) return;
            _dispatcher.Listen<Meow>(m => _heard.Add($"new {m.Loudness}"));
            _dispatcher.Dispatch(new Meow(meow.Loudness - 1));
        });
        _dispatcher.Dispatch(new Meow(1));
        // Message 1 adds a listener and sends message 0, which both listeners hear. "new 1" is
        // missing because the outer service began before the new listener came.
        Assert.Equal(["1", "0", "new 0"], _heard);
    }

    private sealed class Ear : ITypedMessageListener<Purr>
    {
        public int Heard { get; private set; }
        public void HandleMessage(Purr message) => Heard++;
    }

    [Fact]
    public void Adding_one_listener_twice_is_a_mistake()
    {
        var ear = new Ear();
        _dispatcher.AddListener(ear);
        _dispatcher.AddListener(ear);
        // The mistake is reported by the next Dispatch and not by AddListener. After that the
        // listener counts once, so Heard ends at 1.
        Assert.Throws<ArgumentException>(() => _dispatcher.Dispatch(new Purr()));
        _dispatcher.Dispatch(new Purr());
        Assert.Equal(1, ear.Heard);
    }
}
