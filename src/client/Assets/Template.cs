using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.Assets;

/// <summary>An object to be copied, by the name of the file in content/scenes that describes it.</summary>
public sealed record Template(string Name) : ISceneValue
{
    /// <summary>Made when it is first needed.</summary>
    public SceneObject Object => GameManager.Instance.Assets.Load<SceneObject>(Name)!;

    public static object Read(string text, World world) => SceneFile.Find($"scenes/{text}") is null
        ? throw new FormatException($"There is no content/scenes/{text}.xml.")
        : new Template(text);
}
