using System.Collections;
using System.Reflection;
using Moxa.Engine.Ui;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>Applies the attributes of an element to its object: field values, references and event handlers.</summary>
internal sealed class Binder(SceneLoader loader)
{
    public void Set(SceneObject target, Setting setting)
    {
        switch (setting.Name)
        {
            case "tag":
                target.Tag = setting.Value;
                return;
            case "layer":
                try { target.Layer = Layers.Number(setting.Value); }
                catch (ArgumentException e) { throw setting.Error(e.Message); }
                return;
            case "active":
                target.SetActive(Read<bool>(setting));
                return;
            // Skip the first component, which is the transform. The next one is the component that the element names.
            case "enabled" when target.Components is [_, var first, ..]:
                first.Enabled = Read<bool>(setting);
                return;
            case "actor":
                if (Read<bool>(setting)) Actor.Offer(target);
                return;
            case "animator":
                target.Add(new PopupAnimator { Motion = Read<PopupMotion>(setting) });
                return;
            case "text" when target.Get<Label>() is { } label && loader.Translate is { } translate && setting.Value.Any(char.IsLetter):
                translate(label, setting.Value);
                return;
        }
        if (FindField(target.Components, setting.Name) is not var (component, field))
            throw setting.Error(
                $"{Describe(target)} has no field '{setting.Name}'.{Spelling.DidYouMean(setting.Name, FieldNames(target.Components))}");
        // The value is empty when a widget's parameter wasn't given. The field then keeps its default, unless it is a string.
        if (setting.Value != "" || field.Type == typeof(string)) field.Set(component, Read(field.Type, setting));
    }

    /// <summary>
    /// Assigns the object or its component to the field that "ref" names, in the nearest component above that has such a field.
    /// </summary>
    public void Refer(SceneObject made, Setting reference)
    {
        var (owner, field) = FindOwner(made.Parent, reference);
        var type = ReferredType(field);
        var value = FindPart(made, type)
            ?? throw reference.Error($"{owner.GetType().Name}.{field.Name} takes a {type.Name}, not a {Describe(made)}.");
        var old = field.Get(owner);
        if (type == field.Type)
        {
            if (old is not null) throw reference.Error($"{owner.GetType().Name}.{field.Name} is bound twice.");
            field.Set(owner, value);
        }
        else if (field.Type.IsArray)
        {
            var array = Array.CreateInstance(type, ((Array?)old)?.Length + 1 ?? 1);
            ((Array?)old)?.CopyTo(array, 0);
            array.SetValue(value, array.Length - 1);
            field.Set(owner, array);
        }
        else
        {
            var list = (IList?)old ?? (IList)Activator.CreateInstance(field.Type)!;
            list.Add(value);
            if (old is null) field.Set(owner, list);
        }
    }

    /// <summary>The nearest component above with a field that the reference can fill.</summary>
    public (Component Owner, SceneField Field) FindOwner(SceneObject? from, Setting reference)
    {
        for (var above = from; above is not null; above = above.Parent)
            if (FindField(above.Components, reference.Value, field => !loader.Values.CanRead(ReferredType(field))) is { } found)
                return found;
        throw reference.Error(
            $"No component above has a field '{reference.Value}'.{Spelling.DidYouMean(reference.Value, FieldNames(Above(from)))}");
    }

    public static bool IsEvent(SceneObject made, string name) => FindEvent(made, name) is not null;

    /// <summary>Binds an event to the named method of the nearest component above that has one.</summary>
    public static void Listen(SceneObject made, Setting setting)
    {
        var (source, raised) = FindEvent(made, setting.Name)!.Value;
        foreach (var component in Above(made))
            if (EventBinding.FindMethod(component, setting.Value) is { } method)
            {
                if (!EventBinding.CanCall(method, source, raised)) throw setting.Error($"{component.GetType().Name}.{method.Name} can't handle '{setting.Name}': it takes nothing, the control or the new value.");
                made.Add(new EventBinding { Source = source, Event = raised.Name, Target = component, Method = method.Name });
                return;
            }
        var names = Above(made).SelectMany(c => c.GetType().GetMethods(EventBinding.Methods))
            .Where(m => m.GetParameters().Length <= 1 && !m.IsSpecialName && m.DeclaringType != typeof(object)).Select(m => m.Name);
        throw setting.Error($"No component above has a method '{setting.Value}'.{Spelling.DidYouMean(setting.Value, names)}");
    }

    private T Read<T>(Setting setting) => (T)Read(typeof(T), setting);

    private object Read(Type type, Setting setting)
    {
        try { return loader.Values.Read(type, setting.Value); }
        catch (Exception e) when (e is FormatException or OverflowException or ArgumentException or KeyNotFoundException)
        {
            throw setting.Error($"{setting.Name}=\"{setting.Value}\": {e.Message}");
        }
    }

    private static string Describe(SceneObject made) =>
        made.Components is [_, _, ..] ? string.Join(' ', made.Components.Skip(1).Select(c => c.GetType().Name)) : "node";

    private static object? FindPart(SceneObject made, Type type)
    {
        if (type == typeof(SceneObject)) return made;
        foreach (var component in made.Components) if (type.IsInstanceOfType(component)) return component;
        // The component may be inside a widget that wraps it.
        foreach (var child in made.Transform.Children) if (FindPart(child.Object, type) is { } found) return found;
        return null;
    }

    /// <summary>The type that a field refers to. For a list or an array, it is the type of the elements.</summary>
    private static Type ReferredType(SceneField field) =>
        field.Type.IsArray ? field.Type.GetElementType()! : field.Type.IsGenericType ? field.Type.GetGenericArguments()[0] : field.Type;

    /// <summary>The field of this name, or else the one with "is" before the name: "modal" finds _isModal.</summary>
    private static (Component, SceneField)? FindField(IReadOnlyList<Component> components, string name, Predicate<SceneField>? fits = null)
    {
        (Component, SceneField)? similar = null;
        foreach (var component in components)
            foreach (var field in SceneField.Of(component.GetType()))
            {
                if (!field.Name.EndsWith(name, StringComparison.OrdinalIgnoreCase) || fits?.Invoke(field) == false) continue;
                switch (field.Name[..^name.Length].TrimStart('_'))
                {
                    case "": return (component, field);
                    case "is" or "Is": similar ??= (component, field); break;
                }
            }
        return similar;
    }

    private static IEnumerable<string> FieldNames(IEnumerable<Component> components) =>
        components.SelectMany(c => SceneField.Of(c.GetType())).Select(f => f.Name);

    private static IEnumerable<Component> Above(SceneObject? from)
    {
        for (var above = from; above is not null; above = above.Parent)
            foreach (var component in above.Components) yield return component;
    }

    private static (Component Source, EventInfo Event)? FindEvent(SceneObject made, string name)
    {
        foreach (var component in made.Components)
            foreach (var raised in component.GetType().GetEvents())
                if (raised.Name.Equals(name, StringComparison.OrdinalIgnoreCase)
                    || raised.Name.Equals("On" + name, StringComparison.OrdinalIgnoreCase))
                    return (component, raised);
        return null;
    }
}
