namespace Moxa.Content.Checks;

/// <summary>Checks only names and the types of values. All other checks rely on them.</summary>
public interface IFormCheck : ICheck;
