using System.Xml;
using System.Xml.Linq;

namespace Moxa.Engine.Loading;

/// <summary>A mistake in a scene, widget or theme file.</summary>
/// <remarks>Give it no inner exception: the log prints only the innermost exception, and the file and the line are in this one.</remarks>
public sealed class SceneFileException(string message) : Exception(message);

/// <summary>An XML file with its name, for error messages with file and line.</summary>
public sealed class SceneFile
{
    public SceneFile(string name, Stream content)
    {
        Name = name;
        try { Root = XDocument.Load(content, LoadOptions.SetLineInfo).Root!; }
        catch (XmlException e) { throw new SceneFileException($"{name}({e.LineNumber}): {e.Message}"); }
    }

    /// <summary>The file content/NAME.xml, or null when there is none.</summary>
    public static SceneFile? Find(string name)
    {
        if (ContentFolder.Find($"{name}.xml") is not { } path) return null;
        using var stream = File.OpenRead(path);
        return new($"content/{name}.xml", stream);
    }

    public static SceneFile Content(string name) => Find(name) ?? throw new SceneFileException($"There is no content/{name}.xml.");

    public string Name { get; }
    public XElement Root { get; }

    public SceneFileException Error(XObject at, string message) => new($"{Name}({((IXmlLineInfo)at).LineNumber}): {message}");

    public string Require(XElement element, string attribute) =>
        element.Attribute(attribute)?.Value ?? throw Error(element, $"<{element.Name}> needs the attribute '{attribute}'.");
}
