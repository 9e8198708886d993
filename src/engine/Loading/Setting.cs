using System.Xml.Linq;

namespace Moxa.Engine.Loading;

/// <summary>An attribute with the place it was written at, for messages.</summary>
internal readonly record struct Setting(string Name, string Value, XObject At, SceneFile File)
{
    public SceneFileException Error(string message) => File.Error(At, message);
}
