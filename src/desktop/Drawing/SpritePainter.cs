/*
 * Draws the sprites and particles that a camera sees as quads that face it. Draw gathers both
 * kinds into one list and sorts it by depth; Paint turns that list into quads, uploads them
 * together and draws them in runs. Sprite number n in the list owns indices 6n to 6n + 5, so the
 * list must keep its order between these steps. The lists are fields that are reused from call to
 * call.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Color = Moxa.Engine.Drawing.Color;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws sprites and particles as billboards, the farthest first.</summary>
internal sealed class SpritePainter(TextureStore textures)
{
    private readonly ShaderProgram _program = new(Shader.Find("Game/Sprite"), "", "picture");
    private readonly DynamicTriangles<Vertex> _triangles = new(Describe);
    private readonly List<Floating> _sprites = [];
    private readonly List<Vertex> _vertices = [];
    private readonly List<ushort> _indices = [];

    public void Draw(World world, Camera camera, ShaderValues frame, ShaderGlobals shared)
    {
        _sprites.Clear();
        var (eye, ahead) = (camera.Transform.Position, camera.Transform.Forward);
        // Depth along the view direction, not the straight distance: a sprite 4 ahead and 3 aside
        // gets 4, not 5. It is negative behind the camera.
        float Distance(Vector3 place) => Vector3.Dot(place - eye, ahead);

        foreach (var sprite in world.Active<SpriteRenderer>())
            if (camera.Sees(sprite.Object.Layer))
            {
                var (place, scale) = (sprite.Transform.Position, sprite.Transform.Scale);
                _sprites.Add(new(Distance(place), place, sprite.Size * new Vector2(scale.X, scale.Y),
                    sprite.Color, sprite.Picture, sprite.SharedMaterial));
            }
        foreach (var effect in world.Active<Particles>())
            if (camera.Sees(effect.Object.Layer))
                for (var i = 0; i < effect.Count; i++)
                {
                    var (place, size, color) = effect[i];
                    _sprites.Add(new(Distance(place), place, new(size), color, effect.Picture, effect.SharedMaterial));
                }
        _sprites.RemoveAll(s => s.Distance < 0.1f);
        if (_sprites.Count == 0) return;
        _sprites.Sort(static (a, b) => b.Distance.CompareTo(a.Distance));
        Paint(camera, frame, shared);
    }

    private void Paint(Camera camera, ShaderValues frame, ShaderGlobals shared)
    {
        _vertices.Clear();
        _indices.Clear();
        var (right, up) = (camera.Transform.Right / 2, camera.Transform.Up / 2);
        foreach (var (_, place, size, color, texture, _) in _sprites)
        {
            var first = (ushort)_vertices.Count;
            // Indices have 16 bits, so 16,383 quads fit: the last begins at vertex 65,528. Sprites
            // beyond that, the nearest ones, aren't drawn, which is why the loop below counts
            // quads by the indices and not by the sprites.
            if (first + 4 > ushort.MaxValue) break;
            var (x, y, paint) = (right * size.X, up * size.Y, color.Premultiplied());
            // Without a picture all corners get the point (0, 0), and IdOf supplies a white
            // texture for null, so the plain colour shows.
            var (from, to) = texture is null ? default : (texture.TexturePoint(Vector2.Zero), texture.TexturePoint(texture.Size));
            _vertices.Add(new(place - x - y, from, paint));
            _vertices.Add(new(place - x + y, new(from.X, to.Y), paint));
            _vertices.Add(new(place + x + y, to, paint));
            _vertices.Add(new(place + x - y, new(to.X, from.Y), paint));
            foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 0, 2, 3]) _indices.Add((ushort)(first + corner));
        }
        _triangles.Upload(CollectionsMarshal.AsSpan(_vertices), CollectionsMarshal.AsSpan(_indices));

        // Change the blend mode before binding the shader, because the library unbinds the shader at each change.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        Rlgl.EnableDepthTest();
        // Sprites are tested against the depth already drawn but leave it unchanged, so the order
        // among them rests on the sort alone.
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        _program.Use(frame, shared.Values);
        // Draw sprites with one call if they follow each other in the list and share texture and material.
        for (int from = 0, to = 1; from < _indices.Count / 6; from = to++)
        {
            while (to < _indices.Count / 6 && _sprites[to].GoesWith(_sprites[from])) to++;
            _program.Use(_sprites[from].Material, textures);
            Rlgl.EnableTexture(textures.IdOf(_sprites[from].Picture?.Texture));
            // If sprites 3 and 4 form a run, from is 3 and to is 5: 12 indices, beginning at index
            // 18.
            _triangles.Draw(from * 6, (to - from) * 6);
        }
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Rlgl.EnableDepthMask();
        Rlgl.DisableDepthTest();
    }

    private static unsafe void Describe()
    {
        Vertices.Attribute(0, 3, Rlgl.FLOAT, sizeof(Vertex), 0);
        Vertices.Attribute(1, 2, Rlgl.FLOAT, sizeof(Vertex), 12);
        Vertices.Attribute(3, 4, Rlgl.UNSIGNED_BYTE, sizeof(Vertex), 20);
    }

    private readonly record struct Floating(float Distance, Vector3 Place, Vector2 Size, Color Color, Sprite? Picture, Material Material)
    {
        /// <summary>
        /// Compares the texture, not the sprite, so different pictures within one texture can share
        /// a call.
        /// </summary>
        public bool GoesWith(in Floating other) => Picture?.Texture == other.Picture?.Texture && Material == other.Material;
    }

    /// <summary>
    /// The order of the fields is the layout that Describe states in bytes: position at 0, texture
    /// point at 12, colour at 20. Change both together.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Vertex(Vector3 Position, Vector2 Texture, uint Color);
}
