/*
 * Serves the records of a design as the game's model database, without any files. The constructor
 * and Include walk through the object graph with Visit and file each Model by its name, and
 * GetModel and Pack then read from that dictionary. Records changed or linked later are not picked
 * up on their own, so finish the design first or call Include.
 */
using System.Collections;
using System.Reflection;
using Game.Protobuf;
using Shared.Models;

namespace SharedTests.Design;

/// <summary>
/// Finds records by name: a root record, and all that it refers to, directly or through others. Records without a name get one.
/// </summary>
public sealed class DesignModels : IModelDatabase
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private readonly Dictionary<string, Model> _models = [];
    private readonly HashSet<object> _seen = new(ReferenceEqualityComparer.Instance);

    public DesignModels(Model root) => Include(root);

    public string ModelVersion => "1";

    /// <summary>
    /// Throws for an unknown name, whereas the overload with a setter just doesn't call it.
    /// </summary>
    public T? GetModel<T>(string name) where T : class => (T)_models[name];

    public void GetModel<T>(string key, Action<T?> setter) where T : class
    {
        if (_models.TryGetValue(key, out var model)) setter((T)model);
    }

    /// <summary>Adds the records that an object references.</summary>
    public void Include(object value) => Visit(value);

    /// <summary>The design data as it is sent to players.</summary>
    public ModelPackage Pack() => new()
    {
        Name = "Sample",
        Version = ModelVersion,
        Data = [.. _models.Values.Select(model => new ModelData
        {
            Name = model.Name,
            Type = ProtoSerializer.GetFullName(model.GetType(), includeGlobal: false),
            Data = ProtoSerializer.Instance.Serialize(model),
        })],
    };

    private void Visit(object? value)
    {
        // Objects are marked as seen before their members are visited, which ends the walk in
        // cycles such as waves that lead back to the first one.
        if (value is null or string || value.GetType().IsValueType || !_seen.Add(value)) return;
        if (value is Model model)
        {
            model.Name ??= $"{model.GetType().Name}{_models.Count}";
            if (!_models.TryAdd(model.Name, model)) throw new ArgumentException($"Two records of the design are called '{model.Name}'.");
        }
        if (value is IEnumerable elements)
        {
            foreach (var element in elements) Visit(element);
        }
        // Reflection doesn't return the private members of base types, so each type in the
        // hierarchy is asked for its own.
        for (var type = value.GetType(); type is not null; type = type.BaseType)
        {
            foreach (var member in type.GetMembers(Own).Where(member => member.IsDefined(typeof(ProtoMemberAttribute))))
                Visit(member is PropertyInfo property ? property.GetValue(value) : ((FieldInfo)member).GetValue(value));
        }
    }
}
