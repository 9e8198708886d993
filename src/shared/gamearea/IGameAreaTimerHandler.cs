namespace Shared.GameArea;

/// <summary>A unit that is told when its timer starts and ends.</summary>
public interface IGameAreaTimerHandler : IGameAreaUnit
{
    void OnTimerStarted(GameAreaTimer timer);
    void OnTimerCompleted(GameAreaTimer timer);
}
