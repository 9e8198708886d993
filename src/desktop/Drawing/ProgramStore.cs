using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The shaders of which one variant is enough, each compiled when it is first painted with.</summary>
internal sealed class ProgramStore(PictureStore pictures)
{
    private readonly Dictionary<Shader, ShaderProgram> _programs = [];

    /// <summary>Paints with a material from now on.</summary>
    public void Use(Material material, ShaderValues frame, ShaderValues shared)
    {
        if (!_programs.TryGetValue(material.Shader, out var program))
            _programs[material.Shader] = program = new(material.Shader, material.Shader.Switches, material.Shader.Source);
        program.Use(frame, shared);
        program.Use(material, pictures);
    }
}
