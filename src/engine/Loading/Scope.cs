using System.Text.RegularExpressions;
using System.Xml.Linq;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>
/// The context in which an element is read: its file and, in a widget, the parameters and slots from the element that uses the widget.
/// </summary>
internal sealed partial class Scope(SceneFile file, Scope? user = null)
{
    private readonly Dictionary<string, string> _parameters = [];
    private readonly Dictionary<string, List<XElement>> _slots = [];

    public SceneFile File => file;

    /// <summary>The context of the element that uses the widget. The elements that it puts into slots are read in this context.</summary>
    public Scope? User => user;

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Placeholder { get; }

    /// <summary>Sets the widget's parameters from the given attributes, and returns the attributes that aren't parameters.</summary>
    public List<Setting> TakeParameters(IEnumerable<Setting> given)
    {
        foreach (var parameter in file.Root.Attributes()) _parameters[parameter.Name.LocalName] = parameter.Value;
        var rest = new List<Setting>();
        foreach (var setting in given)
            if (_parameters.ContainsKey(setting.Name)) _parameters[setting.Name] = setting.Value;
            else rest.Add(setting);
        return rest;
    }

    /// <summary>
    /// Sorts the children of the element that uses the widget into the widget's slots: the content of each "slot" element into the slot of
    /// the same name, and everything else into the slot without a name.
    /// </summary>
    public void TakeSlots(XElement use)
    {
        foreach (var content in use.Elements())
        {
            var isSlot = content.Name == "slot";
            var name = isSlot ? Name(content) : "";
            if (!_slots.TryGetValue(name, out var elements)) _slots[name] = elements = [];
            if (isSlot) elements.AddRange(content.Elements());
            else elements.Add(content);
        }
        var known = file.Root.Descendants("slot").Select(Name).ToList();
        foreach (var (name, content) in _slots)
            if (!known.Contains(name) && content.Count > 0)
                throw user!.File.Error(content[0], name == ""
                    ? $"{use.Name} takes nothing inside it but its slots: {string.Join(", ", known)}."
                    : $"{use.Name} has no slot '{name}'.{Spelling.DidYouMean(name, known)}");
    }

    /// <summary>The elements that were given for a slot, or null.</summary>
    public List<XElement>? Slot(XElement slot) => _slots.GetValueOrDefault(Name(slot));

    /// <summary>The value of an attribute, with the widget's parameters filled in.</summary>
    public string Read(
        XAttribute attribute) => !attribute.Value.Contains('{') ? attribute.Value : Placeholder.Replace(attribute.Value, match =>
        _parameters.TryGetValue(match.Groups[1].Value, out var value) ? value
            : throw file.Error(attribute, $"The widget has no parameter '{match.Groups[1].Value}'.{Spelling.DidYouMean(match.Groups[1].Value, _parameters.Keys)}"));

    /// <summary>
    /// Evaluates an "if" attribute, after its parameters were filled in: "" and "false" are false. "#name" is true if something was given
    /// for the slot of that name.
    /// </summary>
    public bool Holds(string condition) =>
        condition.StartsWith('#') ? _slots.ContainsKey(condition[1..]) : condition is not ("" or "false");

    private static string Name(XElement slot) => slot.Attribute("name")?.Value ?? "";
}
