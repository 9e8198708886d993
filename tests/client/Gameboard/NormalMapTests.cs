/*
 * Checks when a cat's fur material receives a normal map: the local Wake builds a new cat in the
 * shared town, steps the world once and returns the texture the material then holds.
 */
using Game.Assets.NormalMapManager;
using Game.Rendering;
using Moxa.Engine.Drawing;

namespace ClientTests;

public class NormalMapTests
{
    private static readonly ShaderProperty _normalMap = new("_NormalMap"), _bump = new("_Bump");

    [Fact]
    public void Fur_gets_its_normal_map_where_it_has_bumps_and_the_machine_has_the_memory()
    {
        using var town = new TestTown();

        Assert.EndsWith("Fur.png", Wake(bump: 0.5f, isEnabled: true)?.File, StringComparison.Ordinal);
        Assert.Null(Wake(bump: 0.001f, isEnabled: true));
        Assert.Null(Wake(bump: 0.5f, isEnabled: false));

        Texture? Wake(float bump, bool isEnabled)
        {
            SetQualitySettings.Instance!.IsBumpEnabled = isEnabled;
            var cat = town.World.Create("Cat");
            var fur = town.World.Create("Body", cat).Add(new ModelRenderer { SharedMaterial = Material.Find("CatFur") }).Material;
            // Clears the texture first, so that whatever Wake returns was set during the step.
            fur.Set(_normalMap, (Texture?)null);
            fur.Set(_bump, bump);
            cat.Add<MaterialInitializeProcess>();
            town.World.Step(0);
            // The component is gone after one step, so its work is over before the texture is
            // read.
            Assert.Null(cat.Get<MaterialInitializeProcess>());
            return fur.GetTexture(_normalMap);
        }
    }
}
