namespace Game.Assets;

/// <summary>The effects at a building that is under construction, just finished, or working.</summary>
public sealed record BuildingFX
{
    public string BuildingId { get; init; } = "";
    public Template? UnderconstructionFX { get; init; }
    public Template? BuildDoneFX { get; init; }
    public Template? WorkingFX { get; init; }
}

public sealed record BuildingFxSettings
{
    public BuildingFX DefaultFX { get; init; } = new();

    /// <summary>The effects of buildings that have their own. If a building is listed twice, the first entry counts.</summary>
    public IReadOnlyList<BuildingFX> Items { get; init; } = [];

    public BuildingFX GetFXSettings(string buildingId) => Items.FirstOrDefault(fx => fx.BuildingId == buildingId) ?? DefaultFX;
}
