using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>An object to be copied, by the name of the file in content/scenes that describes it, or of a model.</summary>
public sealed record Template(string Name) : ISceneValue
{
    /// <summary>Made when it is first needed.</summary>
    public SceneObject Object => GameManager.Instance.Assets.Load<SceneObject>(Name)!;

    public static object Read(string text, World world) => ContentFolder.Find($"scenes/{text}.xml") is not null || IsModel(text)
        ? new Template(text)
        : throw new FormatException($"There is no content/scenes/{text}.xml, and no such model.");

    public static bool IsModel(string name) => ContentFolder.Find($"models/{name}.glb") is not null;
}
