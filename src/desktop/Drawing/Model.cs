using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine;
using Moxa.Engine.Storage;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>An uploaded model file: its parts, and its skeleton if it has one.</summary>
internal sealed unsafe class Model
{
    // Parts with at most this many triangles are taken for thin sheets, and drawn without culling.
    private const int FewTriangles = 400;

    // The library keeps the buffers of a mesh in an array. This is the place of the index buffer in it.
    private const int IndexBuffer = 6;

    private static int _lastId;

    /// <summary>Stands in for a model that can't be loaded, and draws nothing.</summary>
    public static readonly Model None = new("", default, []);

    private Model(string name, Raylib_cs.Model model, ModelPart[] parts)
    {
        Parts = new Part[model.MeshCount];
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        var (footMin, footMax) = (min, max);
        for (var i = 0; i < Parts.Length; i++)
        {
            ref var mesh = ref model.Meshes[i];
            if (mesh.Indices == null) throw new InvalidDataException("A part of a model has no list of triangles.");
            var surface = Enum.TryParse<Surface>(parts[i].Material, out var known) ? known : Surface.Paint;
            Parts[i] = new(mesh.VaoId, UploadLevels(mesh, parts[i].Levels))
            {
                Skin = Skin.Of(name, surface),
                Surface = surface,
                HasBones = mesh.BoneIds != null,
                IsPlain = mesh.TexCoords == null || IsPlain(new(mesh.TexCoords, mesh.VertexCount)),
                IsThin = mesh.TriangleCount <= FewTriangles,
            };
            var box = Raylib.GetMeshBoundingBox(mesh);
            foreach (var vertex in new ReadOnlySpan<Vector3>(mesh.Vertices, mesh.VertexCount))
                if (vertex.Y is > -0.3f and < 0.35f) (footMin, footMax) = (Vector3.Min(footMin, vertex), Vector3.Max(footMax, vertex));
            (min, max) = (Vector3.Min(min, box.Min), Vector3.Max(max, box.Max));
        }
        if (Parts.Length == 0) return;
        Bounds = BoundingSphere.Around(min, max);
        // Cliffs get no footprint, because they lie below the land and don't cover it.
        if (footMax.X > footMin.X && min.Y > -0.5f)
            Foot = new(new Vector2(footMin.X + footMax.X, footMin.Z + footMax.Z) / 2,
                new Vector2(footMax.X - footMin.X, footMax.Z - footMin.Z) / 2);
        if (model.BoneCount > 0) Skeleton = new(new(model.BindPose, model.BoneCount));
    }

    public int Id { get; } = Interlocked.Increment(ref _lastId);
    public Part[] Parts { get; }
    public BoundingSphere Bounds { get; }
    public Foot Foot { get; }
    public Skeleton? Skeleton { get; }

    public static Model Load(string name)
    {
        var file = Path.Combine(ContentFolder.Path, "models", name + ".glb");
        if (!File.Exists(file)) throw new FileNotFoundException($"There is no model '{name}': {file} is missing.");
        var model = Raylib.LoadModel(file);
        if (model.MeshCount == 0) throw new InvalidDataException($"{file} can't be read, or has nothing to draw.");
        try { return new(name, model, ModelFile.ReadParts(file)); }
        finally { Forget(model); }
    }

    // Only running water and leaves have brush strokes. On parts without a texture, a negative x marks running water, and a y between 0
    // and 1 marks leaves.
    private static bool IsPlain(ReadOnlySpan<Vector2> coordinates)
    {
        foreach (var at in coordinates) if (at.X < 0 || at.Y is > 0.001f and < 0.99f) return false;
        return true;
    }

    /// <summary>Frees the library's copy in main memory. The uploaded buffers stay.</summary>
    private static void Forget(in Raylib_cs.Model model)
    {
        for (var i = 0; i < model.MeshCount; i++)
        {
            ref var mesh = ref model.Meshes[i];
            Raylib.MemFree(mesh.VboId);
            mesh.VaoId = 0;
            mesh.VboId = null;
        }
        Raylib.UnloadModel(model);
    }

    /// <summary>Uploads the triangles of all levels of detail, one behind the other.</summary>
    private static Level[] UploadLevels(in Mesh mesh, LevelOfDetail[] simpler)
    {
        var levels = new Level[simpler.Length + 1];
        levels[0] = new(0, 0, mesh.TriangleCount * 3);
        if (simpler.Length == 0) return levels;
        var triangles = new List<ushort>(mesh.TriangleCount * 6);
        triangles.AddRange(new ReadOnlySpan<ushort>(mesh.Indices, mesh.TriangleCount * 3));
        for (var i = 0; i < simpler.Length; i++)
        {
            levels[i + 1] = new(simpler[i].Error, triangles.Count, simpler[i].Triangles.Length);
            triangles.AddRange(simpler[i].Triangles);
        }
        Rlgl.EnableVertexArray(mesh.VaoId);
        fixed (ushort* indices = CollectionsMarshal.AsSpan(triangles))
            _ = Rlgl.LoadVertexBufferElement(indices, triangles.Count * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        Rlgl.UnloadVertexBuffer(mesh.VboId[IndexBuffer]);
        return levels;
    }
}
