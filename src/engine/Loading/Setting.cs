using System.Xml.Linq;

namespace Moxa.Engine.Loading;

/// <summary>An attribute with its file and line, for error messages.</summary>
internal readonly record struct Setting(string Name, string Value, XObject At, SceneFile File)
{
    public SceneFileException Error(string message) => File.Error(At, message);
}
