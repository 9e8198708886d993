/*
 * Checks that a renderer's own material is a copy apart from the shared one, and that a material
 * ignores properties which its shader lacks.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace EngineTests.Drawing;

public class MaterialTests
{
    private static readonly ShaderProperty _tint = new("_Tint");

    [Fact]
    public void A_renderers_own_material_changes_nobody_else()
    {
        using var world = new World();
        var shared = new Material(Shader.Find("Game/BasicModel")) { Name = "Roof" };
        var first = world.Create("A").Add(new ModelRenderer { SharedMaterial = shared });
        var second = world.Create("B").Add(new ModelRenderer { SharedMaterial = shared });

        // Reading Material puts a copy in this renderer's SharedMaterial. Later reads return that
        // same copy, and the second renderer keeps the shared one.
        first.Material.Set(_tint, Color.Black);

        Assert.Equal("Roof (Instance)", first.SharedMaterial!.Name);
        Assert.Same(first.Material, first.Material);
        Assert.Same(shared, second.SharedMaterial);
        Assert.Equal(Color.White, shared.GetColor(_tint));
    }

    [Fact]
    public void A_material_keeps_only_what_its_shader_reads()
    {
        var material = new Material(Shader.Find("Game/BasicModel"));
        var unknown = new ShaderProperty("_NobodyReadsThis");
        // No exception is expected here: the value is dropped.
        material.Set(unknown, 1);
        Assert.False(material.Has(unknown));
        Assert.True(material.Has(_tint));
    }
}
