using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Shaders with a single variant, each compiled at its first use.</summary>
internal sealed class ProgramStore(TextureStore textures)
{
    private readonly Dictionary<Shader, ShaderProgram> _programs = [];

    /// <summary>Binds the material's program, uniforms and textures.</summary>
    public void Use(Material material, ShaderValues frame, ShaderValues shared)
    {
        if (!_programs.TryGetValue(material.Shader, out var program))
            _programs[material.Shader] = program = new(material.Shader, material.Shader.Switches, material.Shader.Source);
        program.Use(frame, shared);
        program.Use(material, textures);
    }
}
