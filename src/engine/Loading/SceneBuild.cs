using System.Xml.Linq;
using Moxa.Engine.Ui;

namespace Moxa.Engine.Loading;

/// <summary>Builds the objects of one file, with the widgets that it uses. No hook runs before all of them exist.</summary>
internal sealed class SceneBuild(SceneLoader loader, World world)
{
    private static readonly int _uiLayer = Layers.Number("UI");

    private readonly Binder _binder = new(loader);
    private readonly List<(Component Component, XElement Element, SceneFile File)> _made = [];
    private readonly List<SceneObject> _held = [];

    /// <summary>Checks that all fields that need a value have one.</summary>
    public void Check()
    {
        foreach (var (component, element, file) in _made)
            foreach (var field in SceneField.Of(component.GetType()))
                if (field.IsRequired && field.Get(component) is null)
                    throw file.Error(element, $"The field '{field.Name}' of {component.GetType().Name} is bound to nothing. An element in it needs ref=\"{field.Name}\".");
    }

    /// <summary>Activates the objects, which runs their hooks.</summary>
    public void Release()
    {
        foreach (var root in _held) root.Release();
    }

    /// <summary>Removes the objects after a mistake in the file. None of their hooks has run.</summary>
    public void Discard()
    {
        foreach (var root in _held) root.DestroyNow();
    }

    /// <summary>Makes all objects of a scene file.</summary>
    public IReadOnlyList<SceneObject?> Scene(SceneFile file) =>
        [.. file.Root.Elements().Select(element => Element(element, null, new(file)))];

    /// <param name="more">Attributes of the element that uses a widget. They are passed on to the widget's outer element.</param>
    public SceneObject? Element(XElement element, SceneObject? parent, Scope scope, List<Setting>? more = null)
    {
        var settings = ReadSettings(element, scope, more);
        if (settings.Remove("if", out var condition) && !scope.Holds(condition.Value)) return null;
        switch (element.Name.LocalName)
        {
            case "slot":
                Slot(element, parent, scope);
                return null;
            case "template":
                return Template(element, parent, scope, settings);
            case "use":
                if (!settings.Remove("widget", out var name)) throw scope.File.Error(element, "<use> needs the attribute 'widget'.");
                return Widget(FindWidget(name), parent, settings.Values, scope, element);
            // A widget may contain an element of its own name: that element is the component, and not the widget again.
            case var other when loader.FindWidget(other) is { } widget && widget != scope.File:
                return Widget(widget, parent, settings.Values, scope, element);
            default:
                return Object(element, parent, scope, settings);
        }
    }

    public SceneObject? Widget(SceneFile widget, SceneObject? parent, IEnumerable<Setting> given, Scope user, XElement? use)
    {
        if (widget.Root.Elements().ToList() is not [var outer])
            throw widget.Error(widget.Root, "A widget has exactly one element, which holds all others.");
        var scope = new Scope(widget, user);
        var rest = scope.TakeParameters(given);
        if (use is not null) scope.TakeSlots(use);
        if (outer.Attribute("name") is null && !rest.Exists(s => s.Name == "name"))
            rest.Add(new("name", Path.GetFileNameWithoutExtension(widget.Name), widget.Root, widget));
        return Element(outer, parent, scope, rest);
    }

    /// <summary>Fills a slot of a widget with the elements that were given for it, or else with the slot's own children.</summary>
    private void Slot(XElement slot, SceneObject? parent, Scope scope)
    {
        var given = scope.Slot(slot);
        foreach (var element in given ?? slot.Elements()) Element(element, parent, given is null ? scope : scope.User!);
    }

    /// <summary>
    /// Makes a template: an inactive object to be copied. It becomes a child of the object whose component refers to it, and not of
    /// the layout that gets the copies.
    /// </summary>
    private SceneObject? Template(XElement element, SceneObject? parent, Scope scope, Dictionary<string, Setting> settings)
    {
        if (!settings.TryGetValue("ref", out var reference)) throw scope.File.Error(element, "A template needs the attribute 'ref'.");
        var keeper = _binder.FindOwner(parent, reference).Owner.Object;
        SceneObject? made;
        if (settings.Remove("widget", out var name)) made = Widget(FindWidget(name), keeper, settings.Values, scope, element);
        else if (element.Elements().ToList() is [var only]) made = Element(only, keeper, scope, [.. settings.Values]);
        else throw scope.File.Error(element, "A template has the attribute 'widget' or one element.");
        made?.SetActive(false);
        return made;
    }

    private SceneObject Object(XElement element, SceneObject? parent, Scope scope, Dictionary<string, Setting> settings)
    {
        var types = FindTypes(element, scope, settings);
        var isUi = parent?.Transform is RectTransform || types.Exists(t => t.IsAssignableTo(typeof(UiComponent)));
        var name = settings.Remove("name", out var given) ? given.Value : types is [var first, ..] ? first.Name : element.Name.LocalName;
        // Hold the object back, so that no hook runs too early. Below an inactive parent this isn't needed: no hook runs there.
        var held = parent is not { Active: false };
        var made = new SceneObject(world, name, isUi ? new RectTransform() : new Transform(), parent, world.Scenes.Active, held);
        if (held) _held.Add(made);
        if (isUi) made.Layer = _uiLayer;
        foreach (var type in types) _made.Add((made.Add((Component)Activator.CreateInstance(type)!), element, scope.File));

        if (made.Transform is RectTransform rect) Arrange(rect, settings);
        else Apply(SpaceAttributes.All, made.Transform, settings);
        // Bind references and events last, because they need the parents and the children of the object.
        settings.Remove("ref", out var reference);
        var events = settings.Values.Where(s => Binder.IsEvent(made, s.Name)).ToList();
        foreach (var setting in settings.Values.Except(events)) _binder.Set(made, setting);
        foreach (var child in element.Elements()) Element(child, made, scope);
        foreach (var setting in events) Binder.Listen(made, setting);
        if (reference.Name is not null) _binder.Refer(made, reference);
        return made;
    }

    private List<Type> FindTypes(XElement element, Scope scope, Dictionary<string, Setting> settings)
    {
        var name = element.Name.LocalName;
        var types = new List<Type>();
        try
        {
            if (name is not "node") types.Add(loader.Vocabulary.Find(name));
            if (settings.Remove("class", out var more))
                types.AddRange(more.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(loader.Vocabulary.Find));
        }
        catch (FormatException e) { throw scope.File.Error(element, e.Message); }
        if (types.Distinct().Count() < types.Count)
            throw scope.File.Error(element, $"<{name}> has a component twice: {string.Join(", ", types.Select(t => t.Name))}.");
        // An element may name an abstract base class. Its attribute "class" then names the real one: <popup class="ExitPopup">.
        if (types is [{ IsAbstract: true } kind, ..])
        {
            if (!types.Exists(t => t != kind && t.IsAssignableTo(kind)))
                throw scope.File.Error(element, $"<{name}> needs the attribute 'class' with a kind of {kind.Name}.");
            types.RemoveAt(0);
        }
        return types;
    }

    /// <summary>Merges attributes: those of the element override those of its style, and <paramref name="more"/> overrides both.</summary>
    private Dictionary<string, Setting> ReadSettings(XElement element, Scope scope, List<Setting>? more)
    {
        var settings = element.Attributes().ToDictionary(a => a.Name.LocalName,
            a => new Setting(a.Name.LocalName, scope.Read(a), a, scope.File));
        if (more is not null)
        {
            // "size" or "stretch" given to a widget replaces all size attributes of its outer element, not only the one of the same name.
            if (more.Exists(s => s.Name is "size" or "stretch")) foreach (var name in RectAttributes.Sizes) settings.Remove(name);
            foreach (var setting in more) settings[setting.Name] = setting;
        }
        if (!settings.Remove("style", out var style)) return settings;
        try
        {
            foreach (var (name, value) in world.Canvases.Theme.Style(style.Value))
                settings.TryAdd(name, style with { Name = name, Value = value });
        }
        catch (FormatException e) { throw style.Error(e.Message); }
        return settings;
    }

    /// <summary>The default size: that of the content, or that of the parent for an object without content.</summary>
    private static void Arrange(RectTransform rect, Dictionary<string, Setting> settings)
    {
        var showsSomething = rect.Object.Get<LayoutGroup>() is not null
            || rect.Object.Get<Label>() is not null || settings.ContainsKey("sprite");
        rect.WidthMode = rect.HeightMode = showsSomething ? SizeMode.Fit : SizeMode.Fill;
        Apply(RectAttributes.All, rect, settings);
    }

    private static void Apply<T>((string Name, Action<T, string> Apply)[] attributes, T target, Dictionary<string, Setting> settings)
    {
        foreach (var (name, apply) in attributes)
            if (settings.Remove(name, out var setting))
                try { apply(target, setting.Value); }
                catch (FormatException e) { throw setting.Error(e.Message); }
    }

    private SceneFile FindWidget(Setting name) =>
        loader.FindWidget(name.Value) ?? throw name.Error($"There is no content/ui/widgets/{name.Value}.xml.");
}
