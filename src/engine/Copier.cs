/*
 * Clones a SceneObject with its components and children in two passes. CopyTree builds the new
 * objects and records in _copies which copy belongs to which original. CopyFields then fills the
 * fields, so that a reference to an object built later in the walk also finds its copy. Entries
 * stay in _copies, and Add throws on a key it already holds, so copying the same original again
 * needs a new Copier.
 */
using System.Collections;

namespace Moxa.Engine;

/// <summary>Copies one object with all below it.</summary>
internal sealed class Copier(World world)
{
    private readonly Dictionary<object, object> _copies = [];

    public SceneObject Copy(SceneObject original, SceneObject? parent)
    {
        var copy = CopyTree(original, parent, held: true);
        copy.Name += "(Clone)";
        foreach (var (from, to) in _copies) if (from is Component) CopyFields((Component)from, (Component)to);
        // The root is created held and released only here, once the name and all fields are set.
        copy.Release();
        return copy;
    }

    private SceneObject CopyTree(SceneObject original, SceneObject? parent, bool held = false)
    {
        var copy = new SceneObject(world, original.Name, New(original.Transform), parent, world.Scenes.Active, held)
        {
            Tag = original.Tag,
            Layer = original.Layer,
        };
        copy.SetActive(original.ActiveSelf);
        _copies.Add(original, copy);
        _copies.Add(original.Transform, copy.Transform);
        // The transform came with the constructor and is already in _copies; adding it twice would
        // throw.
        foreach (var component in original.Components)
            if (component is not Transform) _copies.Add(component, copy.Add(New(component)));
        foreach (var child in original.Transform.Children) CopyTree(child.Object, copy);
        return copy;
    }

    private static T New<T>(T original) where T : Component => (T)Activator.CreateInstance(original.GetType())!;

    private void CopyFields(Component from, Component to)
    {
        foreach (var field in SceneField.Of(from.GetType())) field.Set(to, Translate(field.Get(from)));
    }

    /// <summary>Replaces references into the copied tree by references to the copies. Everything else is shared.</summary>
    private object? Translate(object? value)
    {
        switch (value)
        {
            case null: return null;
            case SceneObject or Component: return _copies.GetValueOrDefault(value, value);
            case Array array:
                var items = (Array)array.Clone();
                for (var i = 0; i < items.Length; i++) items.SetValue(Translate(items.GetValue(i)), i);
                return items;
            // Only an exact List<T> is rebuilt item by item; other collections except arrays fall
            // to the default and stay shared.
            case IList list when list.GetType().IsGenericType && list.GetType().GetGenericTypeDefinition() == typeof(List<>):
                var copies = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) copies.Add(Translate(item));
                return copies;
            default: return value;
        }
    }
}
