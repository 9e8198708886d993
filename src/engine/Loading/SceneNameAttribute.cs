namespace Moxa.Engine.Loading;

/// <summary>What scene files call a component whose class has the name of another, so that the other keeps its short name.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SceneNameAttribute(string name) : Attribute
{
    public string Name => name;
}
