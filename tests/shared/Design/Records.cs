using System.Reflection;

namespace SharedTests.Design;

/// <summary>Creates and changes records of the design data, which the game only reads from files.</summary>
public static class Records
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <inheritdoc cref="With"/>
    public static T Make<T>(object members) where T : class, new() => new T().With(members);

    /// <param name="record">The record to change.</param>
    /// <param name="members">An object whose properties have the names of the record's members, which may be private.</param>
    public static T With<T>(this T record, object members) where T : class
    {
        foreach (var value in members.GetType().GetProperties()) Set(record, value.Name, value.GetValue(members));
        return record;
    }

    private static void Set(object record, string name, object? value)
    {
        for (var type = record.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetProperty(name, Own) is { CanWrite: true } property) property.SetValue(record, value);
            else if (type.GetField(name, Own) is { } field) field.SetValue(record, value);
            else continue;
            return;
        }
        throw new ArgumentException($"{record.GetType()} has no member '{name}'.");
    }
}
