using Shared.Game.Commands;
using Shared.Platform.Execution;
using Shared.Utilities;

namespace Shared.Game;

/// <summary>Checks, on the server, one type of command that must take effect only once.</summary>
public interface ICommandGuardian<in TCommand>
{
    /// <summary>The key under which the command can run only once. Null if it may run any number of times.</summary>
    string? Sign(TCommand command);

    /// <summary>Fails when the player may not run the command.</summary>
    Task CheckSign(TCommand command, string origin);
}

public interface ICommandGuard
{
    /// <summary>Approves a command that the player is about to run. Fails if the player may not run it.</summary>
    Task Prepare(Command command);

    /// <summary>Returns the action through which the command must be run, so that it takes effect only once.</summary>
    IExecGuaranteedAction Employ(Command command);
}

/// <summary>Checks the commands of one player. All guardians of a command's type, base types and interfaces have to agree.</summary>
public sealed class CommandGuard(IExecGuaranteeStorage guaranteeStorage, string playerId, TimeProvider time) : ICommandGuard
{
    private readonly TypedDictionary<ICommandGuardian<Command>> _guardians = new();
    private readonly ExecGuarantee _execGuarantee = new(guaranteeStorage, time);

    public void Add<TCommand>(ICommandGuardian<TCommand> guardian) => _guardians.Add<TCommand>(new GuardianWrapper<TCommand>(guardian));

    public Task Prepare(Command command) =>
        Task.WhenAll(_guardians.Get(command.GetType()).Select(guardian => Prepare(guardian, command)).ToArray());

    public IExecGuaranteedAction Employ(Command command) => _guardians.Get(command.GetType())
        .Select(guardian => guardian.Sign(command)).OfType<string>().Select(_execGuarantee.Retrieve).ToArray().JoinActions();

    private async Task Prepare(ICommandGuardian<Command> guardian, Command command)
    {
        await guardian.CheckSign(command, playerId).ConfigureAwait(false);
        if (guardian.Sign(command) is { } sign) await _execGuarantee.Request(sign, playerId, $"{command}").ConfigureAwait(false);
    }

    private sealed class GuardianWrapper<TCommand>(ICommandGuardian<TCommand> guardian) : ICommandGuardian<Command>
    {
        public string? Sign(Command command) => guardian.Sign(command.As<TCommand>());
        public Task CheckSign(Command command, string origin) => guardian.CheckSign(command.As<TCommand>(), origin);
    }
}

internal static class CommandCast
{
    public static TCommand As<TCommand>(this Command command) => command is TCommand expected
        ? expected
        : throw new InvalidOperationException($"Invalid command {command}, expected {typeof(TCommand)}");
}
