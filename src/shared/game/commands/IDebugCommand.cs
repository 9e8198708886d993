namespace Shared.Game.Commands;

/// <summary>A command for developers. A server refuses it unless debugging is allowed there.</summary>
public interface IDebugCommand;
