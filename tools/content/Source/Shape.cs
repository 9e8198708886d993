using System.Collections.Concurrent;
using System.Reflection;
using Game.Protobuf;
using Shared.Models;

namespace Moxa.Content.Source;

/// <summary>What a class of the game looks like in JSON: its fields with their types, those of its base classes included.</summary>
public sealed class Shape
{
    /// <summary>The field that holds the name of an object's derived class.</summary>
    public const string ClassWord = "__classType";

    private static readonly ConcurrentDictionary<Type, Shape> _known = [];
    private static readonly Dictionary<string, Type> _models = typeof(Model).Assembly.GetTypes()
        .Where(type => type.IsAssignableTo(typeof(Model)))
        .ToDictionary(type => type.Name);

    private Shape(Type type)
    {
        Type = type;
        Fields = Ancestry(type)
            .SelectMany(t => t.GetMembers(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            .Where(member => member.IsDefined(typeof(ProtoMemberAttribute)))
            .ToDictionary(member => member.Name,
                member => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType);
    }

    public Type Type { get; }
    public IReadOnlyDictionary<string, Type> Fields { get; }

    public static Shape Of(Type type) => _known.GetOrAdd(type, t => new Shape(t));

    /// <summary>A class or interface of the design data by its simple name.</summary>
    public static Type? Find(string name) => _models.GetValueOrDefault(name);

    /// <summary>The derived class of this name, or the expected class if there is none.</summary>
    public static Type Named(string? name, Type expected) =>
        name is not null && expected.Assembly.GetType(name) is { } named && named.IsAssignableTo(expected) ? named : expected;

    private static IEnumerable<Type> Ancestry(Type? type)
    {
        for (; type is not null && type != typeof(object); type = type.BaseType) yield return type;
    }
}
