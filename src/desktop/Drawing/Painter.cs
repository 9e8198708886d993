using System.Numerics;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;
using Texture = Moxa.Engine.Drawing.Texture;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws the batches of a scenery, each with the shader variant that it needs.</summary>
internal sealed unsafe class Painter(TextureStore textures)
{
    private const int CullFront = 0, CullBack = 1;

    private static readonly ShaderProperty _alpha = new("_Alpha"), _tint = new("_Tint"), _addTo = new("_DstFactor"),
        _leastLight = new("_LightsMinTreshold");

    private readonly Dictionary<(Shader? Shader, Surface Surface, bool Bones, bool Shadows, bool Quick, SkippedEffects Skipped), ShaderProgram> _programs = [];
    private readonly InstanceBuffer _places = new();
    private readonly List<(Batch Batch, int First)> _drawn = [];
    private readonly TriangleQueue? _queue = GraphicsCard.IsEmulated ? new() : null;
    private bool _adds;

    /// <summary>The uniforms of the pass: the camera, the sun and the time.</summary>
    public ShaderValues Frame { get; } = new();

    /// <summary>
    /// Whether to draw faster, for a software renderer: shadows take a quarter of the samples and get harder edges, and shaders leave out
    /// the <see cref="SkippedEffects"/>.
    /// </summary>
    public bool IsQuick { get; set; }

    /// <summary>Whether to wait for a cat's texture that is still being read. Otherwise another size of it is shown meanwhile.</summary>
    public bool WaitsForTextures { get; set; }

    /// <summary>How many triangles and draw calls the last pass took.</summary>
    public (int Triangles, int Calls) Cost { get; private set; }

    /// <summary>Compiles the variant for a mesh with vertex colours and without bones.</summary>
    public void Prepare(Shader shader)
    {
        ProgramOf(shader, new Part(0), shadowMap: false, shadows: true, SkippedEffects.None);
        Rlgl.DisableShader();
    }

    /// <param name="isUpsideDown">Whether the render target has its first row at the top.</param>
    public void Draw(Scenery scenery, ShaderGlobals shared, bool shadowMap, bool hasShadows = true, bool isUpsideDown = false)
    {
        _places.Clear();
        _drawn.Clear();
        foreach (var batch in scenery.Batches)
            if (batch.LastPass == scenery.Pass && !(shadowMap && batch.Part.Surface == Surface.Face))
                _drawn.Add((batch, Add(batch)));
        _places.Upload();
        Cost = default;

        Mix(adds: false);
        Rlgl.EnableDepthTest();
        // The engine's coordinates are left-handed, those of the library and the models right-handed. Coordinates are passed on as they
        // are, which mirrors the frame and swaps the winding order: what the library culls as a back face is a front face.
        Rlgl.SetCullFace(isUpsideDown ? CullBack : CullFront);
        foreach (var (batch, first) in _drawn) Draw(batch, first, shared, shadowMap, hasShadows);
        _queue?.Send();
        Rlgl.EnableBackfaceCulling();
        Rlgl.SetCullFace(CullBack);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableColorBlend();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    /// <returns>The index of the batch's first instance. The instances are sorted by their levels of detail.</returns>
    private int Add(Batch batch)
    {
        var first = _places.Add(batch.PlacesAt(0));
        for (var level = 1; level < batch.Part.Levels.Count; level++) _places.Add(batch.PlacesAt(level));
        return first;
    }

    private void Draw(Batch batch, int first, ShaderGlobals shared, bool shadowMap, bool hasShadows)
    {
        var (part, material) = (batch.Part, batch.Material);
        // Change the blend mode before binding the shader, because the library unbinds the shader at each change.
        if (Adds(material) != _adds) Mix(!_adds);
        var program = ProgramOf(material.Shader, part, shadowMap, hasShadows, IsQuick && !shadowMap ? SkippedEffectsOf(batch, shared) : default);
        program.Use(Frame, shared.Values);
        if (!shadowMap)
        {
            program.Use(material, textures);
            Rlgl.EnableTexture(textures.IdOf(TextureOf(batch)));
            if (IsSolid(batch)) Rlgl.DisableColorBlend();
            else Rlgl.EnableColorBlend();
            // Faces write no depth, so that the land, which is drawn later, covers the parts of a face that jut out beyond the fur.
            // Otherwise these parts would show as dark beads around the head.
            if (CanBeSolid(batch)) Rlgl.EnableDepthMask();
            else Rlgl.DisableDepthMask();
        }
        if (batch.Figure is { } figure)
        {
            fixed (Matrix4x4* bones = figure.Bones) program.SetBones(bones, figure.Bones.Length);
            program.SetCell(part.Surface == Surface.Face ? figure.Cell : Vector2.Zero);
        }
        // Houses have no inner walls: with culling, the sun would shine through them in the shadow map.
        if (part.IsThin || shadowMap) Rlgl.DisableBackfaceCulling();
        else Rlgl.EnableBackfaceCulling();
        Rlgl.EnableVertexArray(part.VertexArray);
        if (!shadowMap && CanBeSolid(batch) && IsFaint(material))
        {
            // Draw only the depth of a fading model first. Otherwise its back and its insides would show through its front.
            Rlgl.ColorMask(false, false, false, false);
            DrawLevels(batch, first);
            Rlgl.ColorMask(true, true, true, true);
        }
        DrawLevels(batch, first);
    }

    private void DrawLevels(Batch batch, int first)
    {
        for (var i = 0; i < batch.Part.Levels.Count; i++)
        {
            var count = batch.PlacesAt(i).Length;
            DrawInstances(batch.Part.Levels[i], first, count);
            first += count;
        }
    }

    private void DrawInstances(in Level level, int first, int count)
    {
        var triangles = level.Count / 3;
        var atOnce = _queue is null ? count : TriangleQueue.Portion / (triangles + 1) + 1;
        for (var done = 0; done < count; done += atOnce)
        {
            var instances = Math.Min(atOnce, count - done);
            _places.Bind(first + done);
            Rlgl.DrawVertexArrayElementsInstanced(level.First, level.Count, null, instances);
            _queue?.Add(triangles * instances);
            Cost = (Cost.Triangles + triangles * instances, Cost.Calls + 1);
        }
    }

    private Texture? TextureOf(Batch batch)
    {
        if (batch.Part.Skin is not { } skin) return null;
        var wanted = skin.For(batch.LastPass);
        if (wanted == skin.Small || textures.IsAtHand(wanted, WaitsForTextures ? Timeout.InfiniteTimeSpan : TimeSpan.Zero)) return wanted;
        return TextureStore.IsUploaded(skin.Whole) ? skin.Whole : TextureStore.IsUploaded(skin.Middle) ? skin.Middle : skin.Small;
    }

    // Sets the blend mode: new colours are added to the old ones, or blended with them by alpha. Alpha itself accumulates in both modes, so
    // that a render target that was cleared to transparent ends with the right coverage.
    private void Mix(bool adds)
    {
        _adds = adds;
        Rlgl.SetBlendFactorsSeparate(Rlgl.SRC_ALPHA, adds ? Rlgl.ONE : Rlgl.ONE_MINUS_SRC_ALPHA,
            Rlgl.ONE, Rlgl.ONE_MINUS_SRC_ALPHA, Rlgl.FUNC_ADD, Rlgl.FUNC_ADD);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    private static bool Adds(Material material) => material.Has(_addTo) && material.GetFloat(_addTo) == Rlgl.ONE;

    // Whether to draw without blending. Faces need blending for their soft edges, and all models need it while they are fading.
    private static bool IsSolid(Batch batch) => CanBeSolid(batch) && !IsFaint(batch.Material);

    private static bool CanBeSolid(Batch batch) => batch.Part.Surface != Surface.Face && batch.Material.Shader.Blend == Blend.None;

    private static bool IsFaint(Material material) =>
        material.Has(_alpha) && material.GetFloat(_alpha) < 1 || material.Has(_tint) && material.GetColor(_tint).A < 1;

    private static SkippedEffects SkippedEffectsOf(Batch batch, ShaderGlobals shared)
    {
        var skipped = SkippedEffects.None;
        // Cats are small: compiling more shader variants for them would take longer than drawing with the variants saves.
        if (batch.Figure is not null || batch.Material.Shader.Source != "scene") return skipped;
        if (batch.IsInLight) skipped |= SkippedEffects.Night;
        if (batch.Part.IsPlain) skipped |= SkippedEffects.Strokes;
        if (shared.Values.Find(_leastLight) is null || shared.Values.GetFloat(_leastLight) >= 1) skipped |= SkippedEffects.Lamps;
        return skipped;
    }

    private ShaderProgram ProgramOf(Shader shader, Part part, bool shadowMap, bool shadows, SkippedEffects skipped)
    {
        // The shadow pass uses one program for all shaders: each further program would take a megabyte, and time at the start.
        var key = (shadowMap ? null : shader, part.Surface, part.HasBones, shadows || shadowMap, IsQuick && !shadowMap, skipped);
        if (_programs.TryGetValue(key, out var program)) return program;
        var switches = shadowMap ? "" : shader.Switches;
        if (IsQuick) switches = switches.Replace("SOFT", "", StringComparison.Ordinal) + " COARSE";
        if (skipped.HasFlag(SkippedEffects.Night)) switches += " NO_NIGHT";
        if (skipped.HasFlag(SkippedEffects.Strokes)) switches += " NO_STROKES";
        if (skipped.HasFlag(SkippedEffects.Lamps)) switches += " NO_LAMPS";
        if (!shadows) switches += " NO_SHADOWS";
        if (part.HasBones) switches += " SKIN";
        switches += part.Surface switch
        {
            Surface.Fur => " TEXTURED FUR",
            Surface.Face => " TEXTURED",
            _ => "",
        };
        return _programs[key] = new(shader, switches, shadowMap ? "depth" : shader.Source);
    }
}
