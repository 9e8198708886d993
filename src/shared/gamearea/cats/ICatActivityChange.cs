namespace Shared.GameArea.Cats;

/// <summary>A command that sends cats on a treasure hunt or brings them home.</summary>
public interface ICatActivityChange
{
    IReadOnlyList<Cat> Cats { get; }
}
