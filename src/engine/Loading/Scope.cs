using System.Text.RegularExpressions;
using System.Xml.Linq;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>Where an element is written: its file and, in a widget, what the widget's user has given.</summary>
internal sealed partial class Scope(SceneFile file, Scope? user = null)
{
    private readonly Dictionary<string, string> _parameters = [];
    private readonly Dictionary<string, List<XElement>> _slots = [];

    public SceneFile File => file;

    /// <summary>Where the elements in the slots are written.</summary>
    public Scope? User => user;

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Placeholder { get; }

    /// <summary>Takes the parameters that the widget has from what its user wrote, and returns the rest.</summary>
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
    /// Takes what stands inside the element that uses the widget: slots by their names, all else as the slot without a name.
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

    /// <summary>What the widget's user has put into a slot, or null.</summary>
    public List<XElement>? Slot(XElement slot) => _slots.GetValueOrDefault(Name(slot));

    /// <summary>The attribute's text with the widget's parameters in place of their names.</summary>
    public string Read(
        XAttribute attribute) => !attribute.Value.Contains('{') ? attribute.Value : Placeholder.Replace(attribute.Value, match =>
        _parameters.TryGetValue(match.Groups[1].Value, out var value) ? value
            : throw file.Error(attribute, $"The widget has no parameter '{match.Groups[1].Value}'.{Spelling.DidYouMean(match.Groups[1].Value, _parameters.Keys)}"));

    /// <summary>Whether a parameter was given or, for "#name", something for that slot.</summary>
    public bool Holds(string condition) =>
        condition.StartsWith('#') ? _slots.ContainsKey(condition[1..]) : condition is not ("" or "false");

    private static string Name(XElement slot) => slot.Attribute("name")?.Value ?? "";
}
