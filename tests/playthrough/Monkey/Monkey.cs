using System.Numerics;
using System.Text.RegularExpressions;
using ClientTests;
using Game.App;
using Moxa.Engine;
using Moxa.Engine.Input;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.GameArea.Items;
using Shared.Platform.Messages;

namespace PlaythroughTests;

/// <summary>
/// A player with random inputs. The test fails when an error is logged, nothing answers a click, the game reloads by itself, a double click
/// pays twice, the game is stuck or the server's town differs from the device's. The seed decides everything, also how slow the server is.
/// </summary>
internal sealed partial class Monkey : ITypedMessageListener<Command>
{
    private const int InputsBetweenChecks = 200, StepsKept = 25, MostSlip = 7;

    private static readonly Vector2[] _windows =
        [new(1024, 768), new(1280, 720), new(1920, 1080), new(2560, 1080), new(800, 450), new(700, 900)];

    private readonly TestTown _town;
    private readonly Random _random;
    private readonly Aim _aim;
    private readonly Eye _eye;
    private readonly Action[] _inputs;
    private readonly Queue<string> _steps = [];
    private readonly List<Type> _payments = [];
    private Dictionary<Item, long> _owned = [];
    private object? _app;
    private int _inputsMade;

    public Monkey(TestTown town, int seed)
    {
        (_town, _random) = (town, new(seed));
        (_aim, _eye) = (new(town, _random), new(town));
        town.IsHarmless = IsOverriddenRequest;
        (int Weight, Action Make)[] inputs =
        [
            (600, Click), (140, DoubleClick), (40, Hold), (70, Drag), (30, TurnWheel), (50, Escape), (50, Wait),
            (10, Resize), (5, ChangeLatency), (5, Minimise), (4, Leap), (1, Restart), (1, Reload),
        ];
        _inputs = [.. inputs.SelectMany(input => Enumerable.Repeat(input.Make, input.Weight))];
    }

    [GeneratedRegex(@"^Next popup \(\w+\) is overriden by \(\w+\)$")]
    private static partial Regex OverriddenRequest { get; }

    private World World => _town.World;
    private ScriptedInput Hand => _town.Hand;

    public void Play(int inputs)
    {
        Watch();
        while (_inputsMade < inputs)
        {
            _inputsMade++;
            _inputs[_random.Next(_inputs.Length)]();
            // Half of the inputs come before the screen has settled.
            _town.Pass(_random.Next(2) == 0 ? 0.04f : 0.5f);
            if (World.Application.IsQuitting) Restart();
            Assert.True(Bootstrap.App == _app, "The game has reloaded.");
            if (_inputsMade % InputsBetweenChecks == 0) FindWayBack();
        }
        CompareWithServer();
    }

    public string Describe() => $"at input {_inputsMade}, after:\n{string.Join('\n', _steps)}";

    void ITypedMessageListener<Command>.HandleMessage(Command command)
    {
        var before = _owned;
        CountOwned();
        // In the warehouse each click throws out one thing, also the second one of a double click.
        if (command is ItemInventory.DropItem) return;
        if (before.Any(had => _owned.GetValueOrDefault(had.Key) < had.Value)) _payments.Add(command.GetType());
    }

    /// <summary>
    /// Whether the error only says that a forced popup has replaced another one in the queue, which the queue logs on purpose.
    /// </summary>
    private static bool IsOverriddenRequest(Exception error) => OverriddenRequest.IsMatch(error.Message);

    private void Watch()
    {
        _app = Bootstrap.App;
        _town.Area.Dispatcher.AddListener(this);
        CountOwned();
    }

    private void CountOwned() => _owned = _town.Area.Inventory.Items.ToDictionary(held => held.Item!, held => held.Amount);

    /// <summary>The pointer often moves a little between the press and the release.</summary>
    private void Click()
    {
        var slip = _random.Next(3) == 0 ? new Vector2(Slip(), Slip()) : default;
        var pixel = Point(slip == default ? "click" : $"click that slips by {slip}");
        var target = _random.Next(2) == 0 ? _eye.Fix(pixel) : null;
        PressAt(pixel);
        var isPressed = _eye.Target == target;
        Hand.Pointer += slip;
        World.Step(0.02f);
        Hand.Release();
        World.Step(0.02f);
        // Don't check the answer if the target, such as a cat, has moved away from the pointer, or if a long move was a drag.
        if (target is null || !isPressed || _eye.Target != target || slip.Length() >= World.Pointers.DragThreshold) return;
        var name = TestTown.PathOf(target);
        Assert.True(_eye.SeesAnswer(target), $"Nothing answers a click on {name}.");

        int Slip() => _random.Next(-MostSlip, MostSlip + 1);
    }

    private void DoubleClick()
    {
        var pixel = Point("double click");
        _payments.Clear();
        _town.ClickPixel(pixel);
        World.Step(_random.NextSingle() * 0.15f);
        _town.ClickPixel(pixel);
        _town.Pass(0.5f);
        Assert.True(_payments.Distinct().Count() == _payments.Count, $"Paid twice: {string.Join(", ", _payments)}.");
    }

    private void Hold()
    {
        PressAt(Point("hold"));
        for (var passes = _random.Next(1, 5); passes > 0; passes--) _town.Pass(0.5f);
        if (_random.Next(5) == 0) Escape();
        Hand.Release();
    }

    private void Drag()
    {
        var start = Point("drag");
        var end = Vector2.Lerp(start, _aim.Anywhere(), _random.NextSingle());
        PressAt(start);
        for (var part = 1; part <= 3; part++)
        {
            Hand.Pointer = Vector2.Lerp(start, end, part / 3f);
            World.Step(0.05f);
        }
        if (_random.Next(10) == 0) Escape();
        Hand.Release();
    }

    private void TurnWheel()
    {
        (Hand.Pointer, Hand.Wheel) = (Point("wheel"), _random.Next(-5, 6));
        World.Step(0.05f);
        Hand.Wheel = 0;
    }

    private void Escape()
    {
        Note("Escape");
        _town.Press(Key.Escape);
    }

    private void Wait()
    {
        Note("wait");
        for (var passes = 0; passes < 4; passes++) _town.Pass(0.6f);
    }

    private void Resize()
    {
        World.Screen.Size = _windows[_random.Next(_windows.Length)];
        Note($"resize to {World.Screen.Size}");
    }

    private void ChangeLatency()
    {
        _town.Latency = TimeSpan.FromSeconds(_random.Next(2) == 0 ? 0 : 2 * _random.NextDouble());
        Note($"the server answers after {_town.Latency}");
    }

    private void Minimise()
    {
        var away = AWhile();
        Note($"minimise for {away}");
        World.Pause(true);
        World.Step((float)away.TotalSeconds);
        World.Pause(false);
    }

    private void Leap()
    {
        var leap = AWhile();
        Note($"leap by {leap}");
        World.Step((float)leap.TotalSeconds);
    }

    private void Restart()
    {
        var later = AWhile();
        Note($"restart after {later}");
        _town.Restart(later);
        Watch();
    }

    private void Reload()
    {
        Note("reload");
        _town.BeginAnew(() => Bootstrap.Start(World));
        Watch();
    }

    private void FindWayBack()
    {
        Note("find the way back");
        new WayBack(_town, _random.Next()).Find();
    }

    private void CompareWithServer()
    {
        Note("compare with the server");
        // A purchase that waits for the slow server might be completed during the check.
        _town.Latency = TimeSpan.Zero;
        _town.Run(seconds: 10);
        _town.Until(() =>
        {
            _town.Pass(0.5f);
            return _town.Game.Context.GetPendingCommands() is [];
        });
        _town.CheckBothSidesAgree();
    }

    /// <summary>A random time from a second to a day, on a logarithmic scale.</summary>
    private TimeSpan AWhile() => TimeSpan.FromSeconds(Math.Round(Math.Pow(TimeSpan.SecondsPerDay, _random.NextDouble())));

    private void PressAt(Vector2 pixel)
    {
        Hand.Pointer = pixel;
        Hand.Press();
        World.Step(0.02f);
    }

    private Vector2 Point(string input)
    {
        var pixel = _aim.Next();
        Note($"{input} at {pixel:F0} on {_aim.NameAt(pixel)}");
        return pixel;
    }

    private void Note(string step)
    {
        _steps.Enqueue(step);
        if (_steps.Count > StepsKept) _steps.Dequeue();
    }
}
