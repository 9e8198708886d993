namespace Moxa.Content.Checks;

/// <summary>Looks at names and values alone. All other checks rely on them, and would stumble where a number is a word.</summary>
public interface IFormCheck : ICheck;
