using System.Reflection;

namespace Game.Protobuf;

/// <summary>Accesses a member that is only known at run time, even a private one. Each call creates a new delegate, so cache it.</summary>
public static class ProtoUtils
{
    public static Func<T, TValue> GetGetter<T, TValue>(MemberInfo memberInfo) where T : class => memberInfo switch
    {
        PropertyInfo property => Bind<Func<T, TValue>>(property.GetMethod, property),
        FieldInfo field => owner => (TValue)field.GetValue(owner)!,
        _ => throw Unsupported(memberInfo),
    };

    public static Action<T, TValue> GetSetter<T, TValue>(MemberInfo memberInfo) where T : class => memberInfo switch
    {
        PropertyInfo property => Bind<Action<T, TValue>>(property.SetMethod, property),
        FieldInfo field => (owner, value) => field.SetValue(owner, value),
        _ => throw Unsupported(memberInfo),
    };

    private static TDelegate Bind<TDelegate>(MethodInfo? accessor, PropertyInfo property) where TDelegate : Delegate =>
        accessor?.CreateDelegate<TDelegate>() ?? throw new ArgumentException($"{property} has no such accessor.");

    private static NotSupportedException Unsupported(MemberInfo member) => new($"Member type is not supported: {member}");
}
