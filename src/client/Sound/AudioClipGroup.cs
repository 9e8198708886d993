using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Sound;

/// <summary>Sounds that are played together. In scene files, a group is written as the name of a sound, such as "CatMeow".</summary>
public readonly record struct AudioClipGroup(IReadOnlyList<AudioClipContainer>? AudioClipContainers) : ISceneValue
{
    /// <summary>The sound of this name, as content/settings/Sounds.json describes it.</summary>
    /// <exception cref="FormatException">There is no such sound.</exception>
    public static AudioClipGroup Find(string name, World world) =>
        world.Resources.Load<SoundCatalogue>("settings/Sounds")!.Find(name, world.Resources);

    public static object Read(string text, World world) => Find(text, world);

    public void StopAllContainers()
    {
        foreach (var container in AudioClipContainers ?? []) container.StopAll();
    }

    public bool IsPlaying(int containerIndex) =>
        AudioClipContainers is { } containers && containerIndex < containers.Count && containers[containerIndex].IsPlaying();

    public AudioClipContainer First() => AudioClipContainers![0];
}
