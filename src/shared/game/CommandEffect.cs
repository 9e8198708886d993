using Shared.App.Model;
using Shared.Game.Commands;
using Shared.Platform.Logger;
using Shared.Utilities;

namespace Shared.Game;

public interface ICommandEffect<in TCommand>
{
    Task Produce(TCommand command, PlayerProgress playerProgress);
}

/// <summary>
/// Runs additional work on the server after each command, one task after another. If a task fails, the error is logged and the next one
/// runs.
/// </summary>
public sealed class CommandEffect : ICommandEffect<Command>
{
    private readonly TypedDictionary<Func<Command, PlayerProgress, Task>> _effects = new();

    public void Add<TCommand>(ICommandEffect<TCommand> effect) =>
        _effects.Add<TCommand>((command, progress) => effect.Produce(command.As<TCommand>(), progress));

    public async Task Produce(Command command, PlayerProgress playerProgress)
    {
        foreach (var effect in _effects.Get(command.GetType()))
        {
            try { await effect(command, playerProgress).ConfigureAwait(false); }
            catch (Exception e) { Log.Error(e); }
        }
    }
}
