/*
 * Runs SerializerGenerator in memory on small pieces of source, each with a wrong annotation, and
 * checks what it reports. Generate parses the text and returns the updated compilation together
 * with the generator's diagnostics. The test then compares the marked place and the message with
 * the expected ones.
 */
using Game.Protobuf.Generator;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;

namespace ProtobufTests;

/// <summary>A wrong annotation is a compiler error at its place, with a message that says what to do.</summary>
public class GeneratorTests
{
    /// <summary>
    /// The runtime lists the paths of the assemblies it can load in one string. With these as
    /// references, the samples can use the attributes of Game.Protobuf.
    /// </summary>
    private static readonly MetadataReference[] _references =
        [.. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator).Select(path => MetadataReference.CreateFromFile(path))];

    [Theory]
    [InlineData("class Cat { [ProtoMember(1)] int _a; [ProtoMember(1)] int _b; }", "Cat", "two members with the number 1: _a and _b")]
    [InlineData("class Cat { [ProtoMember(100)] int _a; }", "_a", "a number from 1 to 99")]
    [InlineData("class Cat { [ProtoMember(1)] object _a; }", "_a", "is a object, which can't be written")]
    [InlineData("class Cat { [ProtoMember(1)] int Age => 7; }", "Age", "Give it a getter and a setter")]
    [InlineData("class Cat(int age) { }", "Cat", "no constructor without parameters")]
    [InlineData("class Cat { } [ProtoContract(7)] class Dog { }", "Dog", "Cat and Dog have the same type key 7")]
    [InlineData("class Cat { } [ProtoContract(8)] class Lion : Cat { }", "Lion", "give it [ProtoInclude(n)]")]
    [InlineData("class Cat { } [ProtoContract(8)] [ProtoInclude(100)] class Lion : Cat { } [ProtoContract(9)] [ProtoInclude(100)] class Lynx : Cat { }", "Lynx", "the same include tag 100")]
    [InlineData("class Cat { [ProtoContract(8)] private class Flea { } }", "Flea", "Make it, and the types around it, internal or public")]
    public void Each_diagnostic_of_the_generator_says_what_to_do(string code, string place, string cure)
    {
        // The prefix belongs to the first class, so Cat has the type key 7 in each case, and a Dog
        // with 7 collides with it.
        var (compilation, errors) = Generate($"using Game.Protobuf; [ProtoContract(7)] {code}");

        var error = Assert.Single(errors);
        // Generated trees are added after the parsed one, so the first tree is the sample, and the
        // error's span cuts the marked name out of it.
        Assert.Equal(place,
            compilation.SyntaxTrees.First().GetText(TestContext.Current.CancellationToken).ToString(error.Location.SourceSpan));
        Assert.Contains(cure, error.GetMessage(null), StringComparison.Ordinal);
    }

    private static (Compilation Compilation, IEnumerable<Diagnostic> Errors) Generate(string code)
    {
        // A library needs no Main method, so the samples can consist of classes alone.
        var compilation = CSharpCompilation.Create("Pets", [CSharpSyntaxTree.ParseText(code)],
            _references, new(OutputKind.DynamicallyLinkedLibrary));
        CSharpGeneratorDriver.Create(new SerializerGenerator())
            .RunGeneratorsAndUpdateCompilation(compilation, out var generated, out var errors);
        return (generated, errors);
    }
}
