namespace Moxa.Content.Checks;

/// <summary>Plays instead of reading, which takes too long for every build: only "check --deep" asks for it.</summary>
public interface ISlowCheck : ICheck;
