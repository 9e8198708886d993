namespace Game.App;

/// <summary>Settings of the whole client.</summary>
public sealed record CommonSettings
{
    public int MaxTimeSyncDelta { get; init; } = 900_000;
    public int MaxLoginRetryCount { get; init; } = 3;
    public int MaxAuthenticationRetryCount { get; init; } = 3;

    /// <summary>The file that maps asset names to other assets, if there is one. See <see cref="Assets.AssetManager"/>.</summary>
    public string AssetReferencesPath { get; init; } = "settings/AssetReferences";
}
