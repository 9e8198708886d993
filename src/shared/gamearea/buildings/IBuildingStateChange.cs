namespace Shared.GameArea.Buildings;

/// <summary>A command after which a building stands, grows or is finished. Listen for this to hear of all three.</summary>
public interface IBuildingStateChange
{
    Building Building { get; }
}
