/*
 * Flattens a record's JSON into single values by walking it alongside the game's types. Of,
 * OfElement and OfField call each other down the tree, and what can't be taken apart by its type
 * becomes one leaf as it stands. An empty list of a known element type yields nothing.
 */
using Newtonsoft.Json.Linq;
using Shared.Models;

namespace Moxa.Content.Source;

/// <summary>
/// One value of a record, the type that the game reads it as, and the class it is a field of.
/// The type is null if the class has no such field.
/// </summary>
public readonly record struct Leaf(JToken Value, Type? Type, Type? Owner)
{
    public bool IsReference => Type?.IsAssignableTo(typeof(Model)) == true;

    internal static IEnumerable<Leaf> Of(JToken value, Type? type, Type? owner = null)
    {
        type = type is null ? null : Nullable.GetUnderlyingType(type) ?? type;
        return value switch
        {
            JArray list when Element(type) is { } element => list.SelectMany(item => OfElement(item, element, owner)),
            JObject fields when ShapeOf(fields, type) is { Fields.Count: > 0 } shape =>
                fields.Properties().Where(field => !NamesClass(field, shape)).SelectMany(field => OfField(field, shape)),
            _ => [new Leaf(value, type, owner)],
        };
    }

    /// <summary>
    /// A reference in a list stays one leaf. Of can't test for this itself, because the record it
    /// starts from is a Model too.
    /// </summary>
    private static IEnumerable<Leaf> OfElement(JToken item, Type element, Type? owner) =>
        element.IsAssignableTo(typeof(Model)) ? [new Leaf(item, element, owner)] : Of(item, element, owner);

    /// <summary>
    /// An unknown field yields the whole property, so its name stays at hand.
    /// </summary>
    private static IEnumerable<Leaf> OfField(JProperty field, Shape shape) =>
        !shape.Fields.TryGetValue(field.Name, out var type) ? [new Leaf(field, null, shape.Type)]
        : field.Value is JValue ? [new Leaf(field.Value, type, shape.Type)]
        : Of(field.Value, type, shape.Type);

    private static Shape? ShapeOf(JObject fields, Type? type) =>
        type is null ? null : Shape.Of(Shape.Named((string?)fields[Shape.ClassWord], type));

    /// <summary>
    /// A class name that Shape.Named didn't accept differs from the shape's type, so it isn't
    /// skipped.
    /// </summary>
    private static bool NamesClass(JProperty field, Shape shape) =>
        field.Name == Shape.ClassWord && (string?)field.Value == shape.Type.FullName;

    /// <summary>
    /// A flags enum is its own element: each name in an array becomes a leaf of that enum.
    /// </summary>
    private static Type? Element(Type? type) =>
        type?.IsArray == true ? type.GetElementType()
        : type?.IsDefined(typeof(FlagsAttribute), false) == true ? type
        : type?.IsGenericType == true && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;
}
