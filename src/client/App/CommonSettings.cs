namespace Game.App;

/// <summary>Settings of the whole client.</summary>
public sealed record CommonSettings
{
    public int MaxTimeSyncDelta { get; init; } = 900_000;
    public int MaxLoginRetryCount { get; init; } = 3;
    public int MaxAuthenticationRetryCount { get; init; } = 3;

    /// <summary>The table of names for assets, if there is one.</summary>
    public string AssetReferencesPath { get; init; } = "settings/AssetReferences";
}
