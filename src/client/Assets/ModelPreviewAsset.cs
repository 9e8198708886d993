using System.Numerics;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>How models stand in the little pictures of themselves.</summary>
public sealed record ModelPreviewAsset : ISettings
{
    public readonly record struct PreviewSettings(string Name, Vector3 Position, Vector3 Rotation, float Scale);

    public IReadOnlyList<PreviewSettings> Models { get; init; } = [];

    public PreviewSettings? GetSettingsByModelName(string modelName)
    {
        foreach (var settings in Models) if (settings.Name == modelName) return settings;
        return null;
    }
}
