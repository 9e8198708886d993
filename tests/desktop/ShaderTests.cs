using Moxa.Desktop;
using Moxa.Desktop.Drawing;
using Moxa.Engine.Drawing;

namespace DesktopTests;

public class ShaderTests
{
    [Fact]
    public void Every_shader_compiles_and_reads_the_properties_it_offers()
    {
        using var window = new GameWindow("shaders", 64, 64);
        var idle = Shader.All.SelectMany(shader =>
        {
            var program = new ShaderProgram(shader, shader.Switches, shader.Source);
            return Enumerable.Range(0, shader.Defaults.Count).Select(i => shader.Defaults[i].Property)
                .Where(p => !program.Reads(p)).Select(p => $"{shader}: {p}");
        });
        Assert.Empty(idle);
    }
}
