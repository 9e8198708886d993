namespace Shared.GameArea.Cats;

/// <summary>A command that sent cats away or brought them home.</summary>
public interface ICatActivityChange
{
    IReadOnlyList<Cat> Cats { get; }
}
