/*
 * Connects the generator to the compiler: each type with the contract annotation is read into a
 * ModelType, and the collected models are turned into source. Generate first reports the problems
 * of single types and those between types, and adds source only if there are none. Then one file
 * dispatches between the types and each type gets its own.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;

namespace Game.Protobuf.Generator;

/// <summary>
/// Generates the readers and writers of every annotated type, for protobuf and JSON. It only generates what differs between types: the
/// algorithms are in the library that the generated code calls.
/// </summary>
[Generator]
public sealed class SerializerGenerator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor _problem = new(
        "PROTO001", "This can't be serialized", "{0}", "Serializer", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // Symbols must not leave this step: ModelType compares by value, so an unchanged model
        // lets the compiler reuse the earlier output.
        var types = context.SyntaxProvider.ForAttributeWithMetadataName(
            "Game.Protobuf.ProtoContractAttribute",
            static (_, _) => true,
            static (found, _) => new SchemaReader((INamedTypeSymbol)found.TargetSymbol).Read());
        // Collected, because references, inheritance and duplicate numbers concern several types
        // at once.
        context.RegisterSourceOutput(types.Collect(), Generate);
    }

    private static void Generate(SourceProductionContext context, ImmutableArray<ModelType> types)
    {
        if (types.IsEmpty) return;
        var problems = types.SelectMany(type => type.Problems).Concat(FindTwins(types)).ToList();
        foreach (var problem in problems)
            context.ReportDiagnostic(Diagnostic.Create(_problem, problem.Place.ToLocation(), problem.Message));
        if (problems.Count > 0) return;

        var family = new Family(types);
        context.AddSource("GeneratedSerializer.g.cs", new DispatchEmitter(family).Emit());
        foreach (var type in types) context.AddSource($"{type.Name}.g.cs", new TypeEmitter(family, type).Emit());
    }

    /// <summary>
    /// Finds the clashes that SchemaReader can't see, as it knows one type at a time.
    /// </summary>
    private static IEnumerable<Problem> FindTwins(ImmutableArray<ModelType> types)
    {
        var keys = types.GroupBy(type => type.Key).Where(group => group.Count() > 1)
            .Select(twins => (Twins: twins.ToList(), What: $"type key {twins.Key}"));
        // Include tags need to differ only below the same base: two types may both have 100 if
        // their bases differ.
        var includes = types.Where(type => type.Base is not null).GroupBy(type => (type.Base, type.Include)).Where(group => group.Count() > 1)
            .Select(twins => (Twins: twins.ToList(), What: $"include tag {twins.Key.Include}"));
        return keys.Concat(includes).Select(found => new Problem(
            $"{string.Join(" and ", found.Twins.Select(twin => twin.Name))} have the same {found.What}. Give the new one a number that was never used.",
            found.Twins.Last().Place));
    }
}
