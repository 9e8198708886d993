namespace Moxa.Content.Checks;

/// <summary>Simulates games, which takes too long for every build: only "check --deep" runs it.</summary>
public interface ISlowCheck : ICheck;
