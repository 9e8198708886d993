using Shared.GameArea;
using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>A game on boards, as the client uses it: treasure hunts or the dungeon.</summary>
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
