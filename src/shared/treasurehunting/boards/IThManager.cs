using Shared.GameArea;
using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>A game that is played on boards, as its players see it.</summary>
public interface IThManager
{
    GameAreaState GameArea { get; }
    long GameSeed { get; }
    ILevelEnergyInfoProvider LevelEnergyInfo { get; }
    ThWaveConfigModel WaveConfig { get; }
    Map Map { get; }
    DeterministicLevel? DeterministicLevel { get; }
    ThModTypeModel GetWaveModConfig(int order);
    ThTargetTypeModel GetWaveTargetConfig(int order);
    ThDebugInfo GetDebugInfo();
    string GetName();
}
