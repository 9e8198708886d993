namespace Shared.GameArea.Buildings;

/// <summary>A command that places, upgrades or finishes a building. Listen to this interface to get all of them.</summary>
public interface IBuildingStateChange
{
    Building Building { get; }
}
