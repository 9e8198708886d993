using System.Net;

namespace Shared.Platform.Service;

/// <summary>
/// Limits how many calls run at the same time. Origins take turns, and an origin only gets another place if more places are free than it
/// already uses. So many calls from one origin only delay each other, and an origin that is alone gets half of all places.
/// </summary>
internal sealed class FairTurns(int places)
{
    private readonly Lock _lock = new();

    /// <summary>One queue for each origin with active or waiting calls.</summary>
    private readonly Dictionary<IPAddress, Line> _lines = [];

    /// <summary>The queues with waiting calls. The first one has waited longest for its turn.</summary>
    private readonly LinkedList<Line> _waiting = [];
    private int _free = places;

    /// <returns>An action that ends the turn. Call it once.</returns>
    public async Task<Action> Take(IPAddress origin, CancellationToken closed)
    {
        var call = new LinkedListNode<TaskCompletionSource>(new(TaskCreationOptions.RunContinuationsAsynchronously));
        Line? line;
        lock (_lock)
        {
            if (!_lines.TryGetValue(origin, out line)) _lines.Add(origin, line = new Line(origin));
            if (line.Calls.Count == 0) _waiting.AddLast(line);
            line.Calls.AddLast(call);
            Serve();
        }
        await using (closed.Register(() => GiveUp(line, call)).ConfigureAwait(false)) await call.Value.Task.ConfigureAwait(false);
        return () => End(line);
    }

    private void End(Line line)
    {
        lock (_lock)
        {
            _free++;
            line.Working--;
            Serve();
            ForgetIfIdle(line);
        }
    }

    private void GiveUp(Line line, LinkedListNode<TaskCompletionSource> call)
    {
        lock (_lock)
        {
            if (call.List is null) return;      // The call has just got its turn.
            line.Calls.Remove(call);
            if (line.Calls.Count == 0) _waiting.Remove(line);
            ForgetIfIdle(line);
        }
        call.Value.SetCanceled();
    }

    private void Serve()
    {
        // The search is short, even if many origins are waiting: it only skips origins with active calls, and these are never more than
        // the places.
        while (_waiting.FirstOrDefault(line => line.Working < _free) is { } next)
        {
            _waiting.Remove(next);
            _free--;
            next.Working++;
            next.Calls.First!.Value.SetResult();
            next.Calls.RemoveFirst();
            if (next.Calls.Count > 0) _waiting.AddLast(next);
        }
    }

    private void ForgetIfIdle(Line line)
    {
        if (line.Working == 0 && line.Calls.Count == 0) _lines.Remove(line.Origin);
    }

    private sealed class Line(IPAddress origin)
    {
        public IPAddress Origin => origin;
        public int Working { get; set; }
        public LinkedList<TaskCompletionSource> Calls { get; } = [];
    }
}
