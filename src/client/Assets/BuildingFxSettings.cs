namespace Game.Assets;

/// <summary>What is seen at a building while something goes on there.</summary>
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

    /// <summary>Buildings that have their own. Of two for one building the first counts.</summary>
    public IReadOnlyList<BuildingFX> Items { get; init; } = [];

    public BuildingFX GetFXSettings(string buildingId) => Items.FirstOrDefault(fx => fx.BuildingId == buildingId) ?? DefaultFX;
}
