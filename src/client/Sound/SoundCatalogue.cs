using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Sound;
using Moxa.Engine.Storage;
using Util;

namespace Game.Sound;

/// <summary>
/// All sounds by name. A sound's file has the same name, followed by _1, _2 and so on if there are several takes. A sound that isn't in the
/// settings is played once, at the default volume.
/// </summary>
public sealed class SoundCatalogue : ISettings
{
    private readonly Dictionary<string, AudioClipGroup> _groups = [];

    public Dictionary<string, AudioClipContainer> Sounds { get; init; } = [];

    public AudioClipGroup Find(string name, Resources resources)
    {
        if (_groups.TryGetValue(name, out var known)) return known;
        var sound = Sounds.GetValueOrDefault(name) ?? new();
        if (sound.Clips.Count == 0) sound.Clips = FindTakes(name, resources);
        return _groups[name] = new([sound]);
    }

    private static List<AudioClip> FindTakes(string name, Resources resources)
    {
        var takes = new List<AudioClip>();
        if (resources.Load<AudioClip>($"sounds/{name}") is { } only) takes.Add(only);
        while (resources.Load<AudioClip>($"sounds/{name}_{takes.Count + 1}") is { } take) takes.Add(take);
        if (takes.Count > 0) return takes;
        var files = Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "sounds"))
            .Select(f => Path.GetFileNameWithoutExtension(f).Split('_')[0]);
        throw new FormatException($"There is no sound '{name}' in content/sounds.{Spelling.DidYouMean(name, files.Distinct())}");
    }
}
