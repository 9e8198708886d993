using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>How models are placed in their previews.</summary>
public sealed record ModelPreviewAsset : ISettings
{
    public readonly record struct PreviewSettings(string Name, Vector3 Position, Vector3 Rotation, float Scale);

    public IReadOnlyList<PreviewSettings> Models { get; set; } = [];

    public PreviewSettings? GetSettingsByModelName(string modelName)
    {
        foreach (var settings in Models) if (settings.Name == modelName) return settings;
        return null;
    }

    /// <summary>Stores how a model is currently placed below an anchor, and replaces its earlier entry.</summary>
    public void InsertItem(string modelName, Transform anchor)
    {
        var model = anchor.Children[0];
        var item = new PreviewSettings(modelName, anchor.LocalPosition, model.LocalEuler, model.LocalScale.X);
        Models = GetSettingsByModelName(modelName) is null
            ? [.. Models, item]
            : [.. Models.Select(old => old.Name == modelName ? item : old)];
    }
}
