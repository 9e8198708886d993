namespace Shared.GameArea;

/// <summary>What the town needs of the things that live in it.</summary>
public interface IGameAreaUnit
{
    GameAreaState GameArea { get; }
    long Id { get; }
    bool IsDestroyed { get; }
}
