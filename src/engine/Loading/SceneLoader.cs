using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Moxa.Engine.Animation;
using Moxa.Engine.Sound;
using Moxa.Engine.Ui;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>
/// Builds objects from XML files: scenes, screens and the widgets they are made of. An element is an object with a component,
/// its attributes are the component's <see cref="SceneFieldAttribute"/> members by name. Whatever has no meaning is an error
/// that names file and line.
/// </summary>
public sealed partial class SceneLoader : ISceneSource
{
    private readonly World _world;
    private readonly Dictionary<string, SceneFile> _widgets = new(StringComparer.OrdinalIgnoreCase);

    public SceneLoader(World world, params ReadOnlySpan<Assembly> components)
    {
        _world = world;
        Values = new(world.Canvases.Theme);
        ReadResources<AudioClip>();
        ReadResources<AnimatorGraph>();
        Vocabulary.Add(typeof(SceneLoader).Assembly);
        foreach (var assembly in components) Vocabulary.Add(assembly);
    }

    public Vocabulary Vocabulary { get; } = new();
    public ValueReader Values { get; }

    /// <summary>Gives a label the text of a key. Without it, labels show the key itself.</summary>
    public Action<Label, string>? Translate { get; set; }

    /// <summary>Fills a scene from scenes/NAME.xml or ui/popups/NAME.xml.</summary>
    void ISceneSource.Fill(Scene scene, World world)
    {
        var file = SceneFile.Find($"scenes/{scene.Name}") ?? SceneFile.Find($"ui/popups/{scene.Name}")
            ?? throw new SceneFileException($"There is neither content/scenes/{scene.Name}.xml nor content/ui/popups/{scene.Name}.xml.");
        Fill(file);
    }

    /// <summary>Makes all objects of a scene file, in the scene that is being filled.</summary>
    public void Fill(SceneFile file)
    {
        var build = new Build(this);
        foreach (var element in file.Root.Elements()) build.Element(element, null, new(file));
        build.Finish();
    }

    /// <summary>Makes an object from ui/widgets/NAME.xml. Its hooks run when all of it exists.</summary>
    public SceneObject Create(string widget, SceneObject? parent = null, IReadOnlyDictionary<string, string>? parameters = null)
    {
        var file = Widget(widget) ?? throw new SceneFileException($"There is no content/ui/widgets/{widget}.xml.");
        return Create(file, parent, parameters);
    }

    /// <summary>Makes an object from the first element of a widget file.</summary>
    public SceneObject Create(SceneFile file, SceneObject? parent = null, IReadOnlyDictionary<string, string>? parameters = null)
    {
        var build = new Build(this);
        try
        {
            var settings = (parameters ?? new Dictionary<string, string>()).Select(p => new Build.Setting(p.Key, p.Value, file.Root, file));
            var made = build.Widget(file, parent, settings, new(file), null) ?? throw file.Error(file.Root, "The file describes no object.");
            build.Finish();
            return made;
        }
        catch
        {
            build.Discard();
            throw;
        }
    }

    /// <summary>Lets attributes name content of this type, such as "sounds/CatMeow_1".</summary>
    public void ReadResources<T>() where T : class =>
        Values.Add(name => _world.Resources.Load<T>(name) ?? throw new FormatException($"The content has no {typeof(T).Name} of this name."));

    private SceneFile? Widget(string name)
    {
        if (_widgets.TryGetValue(name, out var file)) return file;
        return SceneFile.Find($"ui/widgets/{char.ToUpperInvariant(name[0])}{name[1..]}") is { } found ? _widgets[name] = found : null;
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Placeholder { get; }

    /// <summary>One file with the widgets it uses, on its way to objects.</summary>
    private sealed class Build(SceneLoader loader)
    {
        private static readonly int _uiLayer = Layers.Number("UI");

        private readonly List<(Component Component, XElement Element, SceneFile File)> _made = [];
        private readonly List<SceneObject> _held = [];

        /// <summary>An attribute with the place it was written at, for messages.</summary>
        public readonly record struct Setting(string Name, string Value, XObject At, SceneFile File)
        {
            public SceneFileException Error(string message, Exception? cause = null) => File.Error(At, message, cause);
        }

        /// <summary>Where an element is written: its file and, in a widget, what the user of the widget has given.</summary>
        public sealed record Scope(SceneFile File)
        {
            public Dictionary<string, string> Parameters { get; } = [];
            public Dictionary<string, List<XElement>> Slots { get; } = [];
            public Scope? User { get; init; }
        }

        public void Finish()
        {
            foreach (var (component, element, file) in _made)
                foreach (var field in SceneField.Of(component.GetType()))
                    if (field.IsRequired && field.Get(component) is null)
                        throw file.Error(element, $"The field '{field.Name}' of {component.GetType().Name} is bound to nothing. An element in it needs ref=\"{field.Name}\".");
            foreach (var root in _held) root.Release();
        }

        /// <summary>Takes back what was made before a mistake was met.</summary>
        public void Discard()
        {
            foreach (var root in _held) root.DestroyNow();
        }

        public SceneObject? Element(XElement element, SceneObject? parent, Scope scope, IEnumerable<Setting>? more = null)
        {
            var settings = Settings(element, scope, more);
            if (settings.Remove("if", out var condition) && !Holds(condition.Value, scope)) return null;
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
                case var other when loader.Widget(other) is { } widget && widget != scope.File:
                    return Widget(widget, parent, settings.Values, scope, element);
                default:
                    return Object(element, parent, scope, settings);
            }
        }

        /// <summary>A parameter that was given, or, as "#name", a slot that something stands in.</summary>
        private static bool Holds(string condition, Scope scope) =>
            condition.StartsWith('#') ? scope.Slots.ContainsKey(condition[1..]) : condition is not ("" or "false");

        public SceneObject? Widget(SceneFile widget, SceneObject? parent, IEnumerable<Setting> settings, Scope user, XElement? use)
        {
            var scope = new Scope(widget) { User = user };
            foreach (var parameter in widget.Root.Attributes()) scope.Parameters[parameter.Name.LocalName] = parameter.Value;
            var rest = new List<Setting>();
            foreach (var setting in settings)
                if (scope.Parameters.ContainsKey(setting.Name)) scope.Parameters[setting.Name] = setting.Value;
                else rest.Add(setting);
            foreach (var content in use?.Elements() ?? [])
            {
                var isSlot = content.Name == "slot";
                var slot = isSlot ? content.Attribute("name")?.Value ?? "" : "";
                if (!scope.Slots.TryGetValue(slot, out var elements)) scope.Slots[slot] = elements = [];
                if (isSlot) elements.AddRange(content.Elements());
                else elements.Add(content);
            }
            CheckSlots(widget, scope, user, use);
            if (widget.Root.Elements().ToList() is not [var root]) throw widget.Error(widget.Root, "A widget has exactly one element, which holds all others.");
            if (root.Attribute("name") is null && !rest.Exists(s => s.Name == "name"))
                rest.Add(new("name", Path.GetFileNameWithoutExtension(widget.Name), widget.Root, widget));
            return Element(root, parent, scope, rest);
        }

        private static void CheckSlots(SceneFile widget, Scope scope, Scope user, XElement? use)
        {
            var known = widget.Root.Descendants("slot").Select(s => s.Attribute("name")?.Value ?? "").ToList();
            foreach (var (name, content) in scope.Slots)
                if (!known.Contains(name) && content.Count > 0)
                    throw user.File.Error(content[0], name == ""
                        ? $"{use!.Name} takes nothing inside it but its slots: {string.Join(", ", known)}."
                        : $"{use!.Name} has no slot '{name}'.{Spelling.DidYouMean(name, known)}");
        }

        /// <summary>In a widget: the place of what its user gives, or else of what stands in the slot itself.</summary>
        private void Slot(XElement slot, SceneObject? parent, Scope scope)
        {
            if (scope.Slots.TryGetValue(slot.Attribute("name")?.Value ?? "", out var given))
                foreach (var element in given) Element(element, parent, scope.User!);
            else
                foreach (var element in slot.Elements()) Element(element, parent, scope);
        }

        /// <summary>An object to be copied: switched off, and kept with the component that knows it rather than in a list of its copies.</summary>
        private SceneObject? Template(XElement element, SceneObject? parent, Scope scope, Dictionary<string, Setting> settings)
        {
            if (!settings.TryGetValue("ref", out var reference)) throw scope.File.Error(element, "A template needs the attribute 'ref'.");
            var keeper = FindField(parent, reference).Owner.Object;
            SceneObject? made;
            if (settings.Remove("widget", out var name)) made = Widget(FindWidget(name), keeper, settings.Values, scope, element);
            else if (element.Elements().ToList() is [var only]) made = Element(only, keeper, scope, settings.Values);
            else throw scope.File.Error(element, "A template has the attribute 'widget' or one element.");
            made?.SetActive(false);
            return made;
        }

        private SceneObject Object(XElement element, SceneObject? parent, Scope scope, Dictionary<string, Setting> settings)
        {
            var types = Types(element, scope, settings);
            var isUi = parent?.Transform is RectTransform || types.Exists(t => t.IsAssignableTo(typeof(UiComponent)));
            var name = settings.Remove("name", out var given) ? given.Value : types is [var first, ..] ? first.Name : element.Name.LocalName;
            var made = new SceneObject(loader._world, name, isUi ? new RectTransform() : new Transform(), parent, loader._world.Scenes.Active, held: parent is not { Active: false });
            if (parent is not { Active: false }) _held.Add(made);
            if (isUi) made.Layer = _uiLayer;
            foreach (var type in types)
            {
                var component = (Component)Activator.CreateInstance(type)!;
                made.Add(component);
                _made.Add((component, element, scope.File));
            }

            if (made.Transform is RectTransform rect) Arrange(rect, settings);
            else Apply(SpaceAttributes.All, made.Transform, settings);
            // These need what stands around the object or in it.
            settings.Remove("ref", out var reference);
            var later = settings.Values.Where(s => FindEvent(made, s.Name) is not null).ToList();
            foreach (var setting in settings.Values)
                if (!later.Contains(setting)) Set(made, setting);
            foreach (var child in element.Elements()) Element(child, made, scope);
            foreach (var setting in later) Listen(made, setting);
            if (reference.Name is not null) Bind(made, reference);
            return made;
        }

        private List<Type> Types(XElement element, Scope scope, Dictionary<string, Setting> settings)
        {
            var types = new List<Type>();
            var name = element.Name.LocalName;
            if (name is not "node")
                try { types.Add(loader.Vocabulary.Find(name)); }
                catch (FormatException e) { throw scope.File.Error(element, e.Message, e); }
            if (settings.Remove("class", out var more))
                foreach (var extra in more.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                    try { types.Add(loader.Vocabulary.Find(extra)); }
                    catch (FormatException e) { throw more.Error(e.Message, e); }
            if (types.Distinct().Count() < types.Count) throw scope.File.Error(element, $"<{name}> has a component twice: {string.Join(", ", types.Select(t => t.Name))}.");
            // An element may name what its class is a kind of: <popup class="ExitPopup">.
            if (types is [{ IsAbstract: true } kind, ..])
            {
                if (!types.Exists(t => t != kind && t.IsAssignableTo(kind))) throw scope.File.Error(element, $"<{name}> needs the attribute 'class' with a kind of {kind.Name}.");
                types.RemoveAt(0);
            }
            return types;
        }

        /// <summary>Its own attributes over those of its style, and over both what the user of the widget gives.</summary>
        private Dictionary<string, Setting> Settings(XElement element, Scope scope, IEnumerable<Setting>? more)
        {
            var settings = new Dictionary<string, Setting>();
            foreach (var attribute in element.Attributes())
                settings[attribute.Name.LocalName] = new(attribute.Name.LocalName, Fill(attribute, scope), attribute, scope.File);
            if (more is not null)
            {
                // Who gives a widget its whole size doesn't want half of the widget's own.
                if (more.Any(s => s.Name is "size" or "stretch")) foreach (var name in RectAttributes.Sizes) settings.Remove(name);
                foreach (var setting in more) settings[setting.Name] = setting;
            }
            if (settings.Remove("style", out var style))
                try
                {
                    foreach (var (name, value) in loader._world.Canvases.Theme.Style(style.Value))
                        settings.TryAdd(name, style with { Name = name, Value = value });
                }
                catch (FormatException e) { throw style.Error(e.Message, e); }
            return settings;
        }

        private static string Fill(XAttribute attribute, Scope scope) => !attribute.Value.Contains('{') ? attribute.Value : Placeholder.Replace(attribute.Value, match =>
            scope.Parameters.TryGetValue(match.Groups[1].Value, out var value) ? value
                : throw scope.File.Error(attribute, $"The widget has no parameter '{match.Groups[1].Value}'.{Spelling.DidYouMean(match.Groups[1].Value, scope.Parameters.Keys)}"));

        private static void Arrange(RectTransform rect, Dictionary<string, Setting> settings)
        {
            rect.WidthMode = rect.HeightMode = HasContent(rect, settings) ? SizeMode.Fit : SizeMode.Fill;
            Apply(RectAttributes.All, rect, settings);
        }

        private static void Apply<T>((string Name, Action<T, string> Apply)[] attributes, T target, Dictionary<string, Setting> settings)
        {
            foreach (var (name, apply) in attributes)
                if (settings.Remove(name, out var setting))
                    try { apply(target, setting.Value); }
                    catch (FormatException e) { throw setting.Error(e.Message, e); }
        }

        private static bool HasContent(RectTransform rect, Dictionary<string, Setting> settings) =>
            rect.Object.Get<LayoutGroup>() is not null || rect.Object.Get<IContent>() is { } content && (content is not Image || settings.ContainsKey("sprite"));

        private void Set(SceneObject target, Setting setting)
        {
            switch (setting.Name)
            {
                case "tag":
                    target.Tag = setting.Value;
                    return;
                case "layer":
                    try { target.Layer = Layers.Number(setting.Value); }
                    catch (ArgumentException e) { throw setting.Error(e.Message, e); }
                    return;
                case "active":
                    target.SetActive(Read<bool>(setting));
                    return;
                case "actor":
                    if (Read<bool>(setting)) target.Add<Actor>();
                    return;
                case "animator":
                    target.Add(new PopupAnimator { Motion = Read<PopupMotion>(setting) });
                    return;
                case "text" when target.Get<Label>() is { } label && loader.Translate is { } translate && setting.Value.Any(char.IsLetter):
                    translate(label, setting.Value);
                    return;
            }
            foreach (var component in target.Components)
                if (FindField(component, setting.Name) is { } field)
                {
                    // A widget's icon that wasn't given is none.
                    if (setting.Value != "" || field.Type == typeof(string)) field.Set(component, Read(field.Type, setting));
                    return;
                }
            var names = target.Components.SelectMany(c => SceneField.Of(c.GetType())).Select(f => f.Name);
            throw setting.Error($"{Describe(target)} has no field '{setting.Name}'.{Spelling.DidYouMean(setting.Name, names)}");
        }

        private T Read<T>(Setting setting) => (T)Read(typeof(T), setting);

        private object Read(Type type, Setting setting)
        {
            try { return loader.Values.Read(type, setting.Value); }
            catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or KeyNotFoundException) { throw setting.Error($"{setting.Name}=\"{setting.Value}\": {e.Message}", e); }
        }

        /// <summary>Puts a component of the object, or the object, into the field of that name in the nearest component above that has one.</summary>
        private void Bind(SceneObject made, Setting reference)
        {
            var (owner, field) = FindField(made.Parent, reference);
            var type = ReferredType(field);
            var value = Part(made, type) ?? throw reference.Error($"{owner.GetType().Name}.{field.Name} takes a {type.Name}, not a {Describe(made)}.");
            if (type == field.Type)
            {
                if (field.Get(owner) is not null) throw reference.Error($"{owner.GetType().Name}.{field.Name} is bound twice.");
                field.Set(owner, value);
            }
            else if (field.Get(owner) is IList { IsFixedSize: false } list) list.Add(value);
            else if (field.Type.IsArray)
            {
                var old = (Array?)field.Get(owner);
                var array = Array.CreateInstance(type, (old?.Length ?? 0) + 1);
                old?.CopyTo(array, 0);
                array.SetValue(value, array.Length - 1);
                field.Set(owner, array);
            }
            else
            {
                var started = (IList)Activator.CreateInstance(field.Type)!;
                started.Add(value);
                field.Set(owner, started);
            }
        }

        private static string Describe(SceneObject made) =>
            made.Components is [_, _, ..] ? string.Join(' ', made.Components.Skip(1).Select(c => c.GetType().Name)) : "node";

        private static object? Part(SceneObject made, Type type)
        {
            if (type == typeof(SceneObject)) return made;
            foreach (var component in made.Components) if (type.IsInstanceOfType(component)) return component;
            // A widget may wrap what its user means.
            foreach (var child in made.Transform.Children) if (Part(child.Object, type) is { } found) return found;
            return null;
        }

        private (Component Owner, SceneField Field) FindField(SceneObject? from, Setting reference)
        {
            for (var above = from; above is not null; above = above.Parent)
                foreach (var component in above.Components)
                    if (FindField(component, reference.Value) is { } field && !loader.Values.CanRead(ReferredType(field))) return (component, field);
            var names = Above(from).SelectMany(c => SceneField.Of(c.GetType())).Select(f => f.Name);
            throw reference.Error($"No component above has a field '{reference.Value}'.{Spelling.DidYouMean(reference.Value, names)}");
        }

        /// <summary>What a field refers to, be it one, a list or an array.</summary>
        private static Type ReferredType(SceneField field) =>
            field.Type.IsArray ? field.Type.GetElementType()! : field.Type.IsGenericType ? field.Type.GetGenericArguments()[0] : field.Type;

        private static SceneField? FindField(Component component, string name)
        {
            SceneField? similar = null;
            foreach (var field in SceneField.Of(component.GetType()))
            {
                if (field.Name == name) return field;
                if (field.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) similar = field;
            }
            return similar;
        }

        private static IEnumerable<Component> Above(SceneObject? from)
        {
            for (var above = from; above is not null; above = above.Parent)
                foreach (var component in above.Components) yield return component;
        }

        private static (Component Source, EventInfo Event)? FindEvent(SceneObject made, string name)
        {
            foreach (var component in made.Components)
                foreach (var candidate in component.GetType().GetEvents())
                    if (candidate.Name.Equals(name, StringComparison.OrdinalIgnoreCase) || candidate.Name == $"On{char.ToUpperInvariant(name[0])}{name[1..]}")
                        return (component, candidate);
            return null;
        }

        /// <summary>Lets the nearest component above that has the method handle the event.</summary>
        private static void Listen(SceneObject made, Setting setting)
        {
            var (source, raised) = FindEvent(made, setting.Name)!.Value;
            foreach (var component in Above(made))
                if (EventBinding.FindMethod(component, setting.Value) is { } method)
                {
                    if (!EventBinding.CanCall(method, source, raised)) throw setting.Error($"{component.GetType().Name}.{method.Name} can't handle '{setting.Name}': it takes nothing, the control or the new value.");
                    made.Add(new EventBinding { Source = source, Event = raised.Name, Target = component, Method = method.Name });
                    return;
                }
            var names = Above(made).SelectMany(c => c.GetType().GetMethods(EventBinding.Methods)).Where(m => m.GetParameters().Length <= 1 && m.DeclaringType!.Assembly != typeof(object).Assembly).Select(m => m.Name);
            throw setting.Error($"No component above has a method '{setting.Value}'.{Spelling.DidYouMean(setting.Value, names)}");
        }

        private SceneFile FindWidget(Setting name) => loader.Widget(name.Value) ?? throw name.Error($"There is no content/ui/widgets/{name.Value}.xml.");
    }
}
