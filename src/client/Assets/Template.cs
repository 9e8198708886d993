using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>An object that is copied into scenes. It has the name of its file in content/scenes, or of a model.</summary>
public sealed record Template(string Name) : ISceneValue
{
    /// <summary>The object to copy, which is created on first use.</summary>
    public SceneObject Object => GameManager.Instance.Assets.Load<SceneObject>(Name)!;

    public static object Read(string text, World world) => ContentFolder.Find($"scenes/{text}.xml") is not null || IsModel(text)
        ? new Template(text)
        : throw new FormatException($"There is no content/scenes/{text}.xml, and no such model.");

    public static bool IsModel(string name) => ContentFolder.Find($"models/{name}.glb") is not null;
}
