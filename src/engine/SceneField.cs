using System.Collections.Concurrent;
using System.Reflection;

namespace Moxa.Engine;

/// <summary>
/// Marks a field or property of a component that a scene file may set by its name. Copies of the component take over the same members.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SceneFieldAttribute : Attribute;

/// <summary>A member of a component class that scene files can set, and that copies of the component take over.</summary>
public sealed class SceneField
{
    private static readonly ConcurrentDictionary<Type, SceneField[]> _fieldsOfType = [];

    private readonly MemberInfo _member;
    private bool? _isRequired;

    private SceneField(MemberInfo member) => _member = member;

    public string Name => _member.Name;
    public Type Type => _member is FieldInfo f ? f.FieldType : ((PropertyInfo)_member).PropertyType;

    /// <summary>Whether the member is a reference to an object or component that must not be null: its type has no question mark.</summary>
    public bool IsRequired => _isRequired ??= FindIsRequired();

    /// <summary>
    /// The members of a component class that have a <see cref="SceneFieldAttribute"/>, those of its base classes first.
    /// </summary>
    public static IReadOnlyList<SceneField> Of(Type component) => _fieldsOfType.GetOrAdd(component, Find);

    public object? Get(Component component) =>
        _member is FieldInfo f ? f.GetValue(component) : ((PropertyInfo)_member).GetValue(component);

    public void Set(Component component, object? value)
    {
        if (_member is FieldInfo f) f.SetValue(component, value);
        else ((PropertyInfo)_member).SetValue(component, value);
    }

    private bool FindIsRequired()
    {
        if (!Type.IsAssignableTo(typeof(Component)) && Type != typeof(SceneObject)) return false;
        var context = new NullabilityInfoContext();
        var info = _member is FieldInfo member ? context.Create(member) : context.Create((PropertyInfo)_member);
        return info.ReadState == NullabilityState.NotNull;
    }

    private static SceneField[] Find(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var inherited = type == typeof(Component) ? [] : Of(type.BaseType!);
        return
        [
            .. inherited,
            .. type.GetMembers(own).Where(m => m.IsDefined(typeof(SceneFieldAttribute)))
                .OrderBy(m => m.MetadataToken).Select(m => new SceneField(m)),
        ];
    }
}
