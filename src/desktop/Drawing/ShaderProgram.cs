/*
 * Compiles one variant of a shader and feeds its uniforms, skipping uploads that would change
 * nothing. The constructor finds the uniforms by searching the source text and splits them: those
 * with a default in the shader are filled from a material, the others from the shared values or
 * the pass. Before a draw, Use with the pass values has to come first, because it makes the
 * program current, and the other setters write to whichever program is current. Skipping works
 * because OpenGL keeps uniform values in the program while others are in use.
 */
using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// One compiled variant of a shader. Its uniforms get their values by name: from the material, else from the values that all
/// shaders share, else from those of the pass.
/// </summary>
internal sealed unsafe partial class ShaderProgram
{
    /// <summary>
    /// Texture units. The shadow map, the land map and the detail texture have the same units in all programs, and are bound once a pass.
    /// </summary>
    public const int TextureUnit = 0, ShadowUnit = 13, LandUnit = 14, DetailUnit = 15;

    private readonly uint _id;
    private readonly Input[] _ofFrame;
    /// <summary>
    /// The index decides the texture unit: a sampler at index 1 gets unit 2, even if index 0 is a
    /// float. Samplers have to stay below index 12, as units 13 to 15 are taken.
    /// </summary>
    private readonly Input[] _ofMaterial;
    private readonly int _bones;
    private readonly int _cell;
    private Material? _material;
    private int _materialVersion;
    private (ShaderValues?, int, ShaderValues?, int) _known;

    public ShaderProgram(Shader shader, string switches, string fragment)
    {
        // GLSL wants the version first. The switches precede globals.glsl so that its conditions
        // can test them too.
        var head = new StringBuilder("#version 330\n");
        foreach (var name in switches.Split(' ', StringSplitOptions.RemoveEmptyEntries)) head.Append("#define ").Append(name).Append('\n');
        head.Append(Read("globals.glsl"));
        var (vertexCode, fragmentCode) = (head + Read(shader.Source + ".vs"), head + Read(fragment + ".fs"));
        // The library falls back to its default shader instead of throwing, so that id signals a
        // failed build.
        _id = Raylib.LoadShaderFromMemory(vertexCode, fragmentCode).Id;
        if (_id == Rlgl.GetShaderIdDefault())
            throw new InvalidDataException(
                $"The shader '{shader.Name}' with the switches '{switches}' doesn't compile: the lines above say why.");

        // The search ignores preprocessor conditions, and a uniform may be declared in both
        // stages. Duplicates are dropped, as are uniforms the compiler removed, whose location is
        // -1.
        var inputs = Declaration().Matches(vertexCode + fragmentCode)
            .Select(m => new Input(new(m.Groups["name"].Value), m.Groups["type"].Value, Location(m.Groups["name"].Value)))
            .DistinctBy(i => i.Property).Where(i => i.Location >= 0).ToArray();
        _bones = Location("bones");
        _cell = Location("cell");
        _ofMaterial = [.. inputs.Where(i => shader.Defaults.Find(i.Property) is not null)];
        _ofFrame = [.. inputs.Where(i => !_ofMaterial.Contains(i) && i.Type != "sampler2D" && i.Location != _bones && i.Location != _cell)];

        // SetUnit writes to the current program.
        Rlgl.EnableShader(_id);
        SetUnit("picture", TextureUnit);
        SetUnit("shadowMap", ShadowUnit);
        SetUnit("landMap", LandUnit);
        SetUnit("detailMap", DetailUnit);
        for (var i = 0; i < _ofMaterial.Length; i++) if (_ofMaterial[i].Type == "sampler2D") SetUnit(_ofMaterial[i].Property.Name, i + 1);
    }

    public bool Reads(ShaderProperty ofMaterial) => _ofMaterial.Any(i => i.Property == ofMaterial);

    /// <summary>Binds the program, and sets the uniforms of the pass and the shared ones if they have changed.</summary>
    public void Use(ShaderValues frame, ShaderValues shared)
    {
        // Needed even if no value changed, since another program may have been current.
        Rlgl.EnableShader(_id);
        if (_known == (frame, frame.Version, shared, shared.Version)) return;
        _known = (frame, frame.Version, shared, shared.Version);
        foreach (var input in _ofFrame) if ((shared.Find(input.Property) ?? frame.Find(input.Property)) is { } value) Set(input, value);
    }

    /// <summary>Sets the material's uniforms and textures, and leaves the unit of the main texture active for the caller.</summary>
    public void Use(Material material, TextureStore textures)
    {
        for (var i = 0; i < _ofMaterial.Length; i++)
        {
            if (_ofMaterial[i].Type != "sampler2D") continue;
            // Units are shared by all programs, so textures are bound on every call. Choosing the
            // unit before IdOf means that an upload there disturbs only the unit about to be
            // bound.
            Rlgl.ActiveTextureSlot(i + 1);
            Rlgl.EnableTexture(textures.IdOf(material.GetTexture(_ofMaterial[i].Property)));
        }
        Rlgl.ActiveTextureSlot(TextureUnit);
        if (material == _material && material.Values.Version == _materialVersion) return;
        (_material, _materialVersion) = (material, material.Values.Version);
        foreach (var input in _ofMaterial)
            if (input.Type != "sampler2D" && material.Values.Find(input.Property) is { } value) Set(input, value);
    }

    public void SetBones(Matrix4x4* bones, int count) => Rlgl.SetUniformMatrices(_bones, bones, count);

    public void SetCell(Vector2 cell)
    {
        if (_cell >= 0) Rlgl.SetUniform(_cell, &cell, (int)ShaderUniformDataType.Vec2, 1);
    }

    /// <summary>
    /// A value without vectors leaves the uniform as it was; a mat4 needs four. Its rows and
    /// columns are swapped, so that d.X lands in M14.
    /// </summary>
    private static void Set(Input input, ShaderValue value)
    {
        var vectors = value.Vectors;
        if (vectors.IsEmpty) return;
        if (input.Type == "mat4")
        {
            var (a, b, c, d) = (vectors[0], vectors[1], vectors[2], vectors[3]);
            // The library wants matrices for column vectors.
            Rlgl.SetUniformMatrix(input.Location, new(a.X, b.X, c.X, d.X, a.Y, b.Y, c.Y, d.Y, a.Z, b.Z, c.Z, d.Z, a.W, b.W, c.W, d.W));
            return;
        }
        fixed (Vector4* first = vectors)
        {
            var type = input.Type switch
            {
                "float" => ShaderUniformDataType.Float,
                "vec2" => ShaderUniformDataType.Vec2,
                "vec3" => ShaderUniformDataType.Vec3,
                _ => ShaderUniformDataType.Vec4,
            };
            // Only vec4 arrays can take several vectors. With a vec3, the GPU would read three
            // floats at a time, and the first vector's W would become the second's X.
            Rlgl.SetUniform(input.Location, first, (int)type, type == ShaderUniformDataType.Vec4 ? vectors.Length : 1);
        }
    }

    private static string Read(string file) => File.ReadAllText(Path.Combine(ContentFolder.Path, "shaders", file));

    private int Location(string name)
    {
        fixed (byte* text = Encoding.ASCII.GetBytes(name + '\0')) return Rlgl.GetLocationUniform(_id, (sbyte*)text);
    }

    private void SetUnit(string name, int unit)
    {
        var location = Location(name);
        if (location >= 0) Rlgl.SetUniform(location, &unit, (int)ShaderUniformDataType.Int, 1);
    }

    /// <summary>
    /// Finds one name per declaration and drops array brackets: "uniform vec4 lamps[4];" gives the
    /// type vec4 and the name lamps.
    /// </summary>
    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    private readonly record struct Input(ShaderProperty Property, string Type, int Location);
}
