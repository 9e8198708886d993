namespace Moxa.Engine.Loading;

/// <summary>The name of a component in scene files, if another class has the same name.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SceneNameAttribute(string name) : Attribute
{
    public string Name => name;
}
