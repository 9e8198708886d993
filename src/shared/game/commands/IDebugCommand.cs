namespace Shared.Game.Commands;

/// <summary>A command for developers: a server that others play on refuses it.</summary>
public interface IDebugCommand;
