using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine.Drawing;

namespace DesktopTests;

public class ShaderTests
{
    [WindowFact]
    public void Every_shader_compiles_and_reads_the_properties_it_offers()
    {
        using var window = new GameWindow("shaders", 64, 64);
        var idle = Shader.All.SelectMany(shader =>
        {
            // Check the variant for cats, because it reads the most properties.
            var switches = shader.Materials.Count > 0 ? $"{shader.Switches} SKIN TEXTURED FUR" : shader.Switches;
            var program = new ShaderProgram(shader, switches, shader.Source);
            return Enumerable.Range(0, shader.Defaults.Count).Select(i => shader.Defaults[i].Property)
                // These two set the blending, which isn't a part of the shader itself.
                .Where(p => !program.Reads(p) && p.Name is not ("_SrcFactor" or "_DstFactor")).Select(p => $"{shader}: {p}");
        });
        Assert.Empty(idle);
    }
}
