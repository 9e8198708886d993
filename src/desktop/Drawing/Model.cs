using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Storage;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>An uploaded model file: its parts in the order of drawing, and its skeleton, if it has one.</summary>
internal sealed unsafe class Model
{
    // Grid cells along the diagonal for the coarse level of detail, and the largest cell, so that large models keep their outline.
    private const float Coarseness = 20, LargestGrain = 0.3f;

    // The size of a grid cell for cats: one or two pixels when one looks at the whole town.
    private const float FarGrain = 0.08f;

    // Up to the first number, parts are taken for thin sheets; from the second on, they get levels of detail.
    private const int FewTriangles = 400, ManyTriangles = 1300;

    private static int _lastId;

    /// <summary>Stands in for a model that can't be loaded, and draws nothing.</summary>
    public static readonly Model None = new("", default, []);

    private Model(string name, Raylib_cs.Model model, string[] materials)
    {
        Parts = new Part[model.MeshCount];
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        var (footMin, footMax) = (min, max);
        for (var i = 0; i < Parts.Length; i++)
        {
            ref var mesh = ref model.Meshes[i];
            if (mesh.Indices == null) throw new InvalidDataException("A part of a model has no list of triangles.");
            // The library inserts a default material before those of the file.
            var material = model.MeshMaterial[i] - 1;
            var surface = material >= 0 && Enum.TryParse<Surface>(materials[material], out var known) ? known : Surface.Paint;
            var skin = Skin.Of(name, surface);
            var hasBones = mesh.BoneIds != null;
            var isLarge = mesh.TriangleCount >= ManyTriangles;
            var full = mesh.TriangleCount * 3;
            Parts[i] = new(mesh.VaoId, 0, full)
            {
                Skin = skin,
                Surface = surface,
                HasBones = hasBones,
                IsThin = mesh.TriangleCount <= FewTriangles,
                Far = isLarge && hasBones ? AddFarLod(mesh, skin, surface) : null,
                Coarse = isLarge ? new(mesh.VaoId, full, AddCoarseLod(mesh)) { Skin = skin, Surface = surface, HasBones = hasBones } : null,
            };
            var box = Raylib.GetMeshBoundingBox(mesh);
            foreach (var vertex in new ReadOnlySpan<Vector3>(mesh.Vertices, mesh.VertexCount))
                if (vertex.Y is > -0.3f and < 0.35f) (footMin, footMax) = (Vector3.Min(footMin, vertex), Vector3.Max(footMax, vertex));
            (min, max) = (Vector3.Min(min, box.Min), Vector3.Max(max, box.Max));
        }
        if (Parts.Length == 0) return;
        Bounds = BoundingSphere.Around(min, max);
        // Cliffs lie below the land and don't cover it.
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
        try { return new(name, model, ReadMaterials(file)); }
        finally { Forget(model); }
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

    /// <summary>Appends the indices of the coarse level of detail to those of the mesh, and tells how many they are.</summary>
    private static int AddCoarseLod(in Mesh mesh)
    {
        var box = Raylib.GetMeshBoundingBox(mesh);
        var triangles = new ReadOnlySpan<ushort>(mesh.Indices, mesh.TriangleCount * 3);
        var coarse = Simplifier.Simplify(new(mesh.Vertices, mesh.VertexCount), triangles,
            MathF.Min(Vector3.Distance(box.Min, box.Max) / Coarseness, LargestGrain));
        ushort[] both = [.. triangles, .. coarse];
        Rlgl.EnableVertexArray(mesh.VaoId);
        fixed (ushort* indices = both) _ = Rlgl.LoadVertexBufferElement(indices, both.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return coarse.Length;
    }

    /// <summary>
    /// A level of detail of a skinned mesh. Clustered vertices move to one position, but keep their texture coordinates, so that the
    /// texture isn't distorted.
    /// </summary>
    private static Part AddFarLod(in Mesh mesh, Skin? skin, Surface surface)
    {
        var positions = new ReadOnlySpan<Vector3>(mesh.Vertices, mesh.VertexCount);
        var (places, triangles) = Simplifier.Gather(positions, new(mesh.Indices, mesh.TriangleCount * 3), FarGrain);
        var array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(array);
        fixed (Vector3* data = places) _ = Rlgl.LoadVertexBuffer(data, places.Length * sizeof(Vector3), false);
        Vertices.Attribute(0, 3, Rlgl.FLOAT, 0, 0);
        Share(mesh.VboId[1], 1, 2, Rlgl.FLOAT);
        Share(mesh.VboId[2], 2, 3, Rlgl.FLOAT);
        Share(mesh.VboId[3], 3, 4, Rlgl.UNSIGNED_BYTE);
        Rlgl.EnableVertexBuffer(mesh.VboId[7]);
        Rlgl.EnableVertexAttribute(7);
        Rlgl.SetVertexAttribute(7, 4, Rlgl.UNSIGNED_BYTE, false, 0, 0);
        Share(mesh.VboId[8], 8, 4, Rlgl.FLOAT);
        fixed (ushort* indices = triangles) _ = Rlgl.LoadVertexBufferElement(indices, triangles.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        return new(array, 0, triangles.Length) { Skin = skin, Surface = surface, HasBones = true };

        static void Share(uint buffer, uint attribute, int parts, int type)
        {
            if (buffer == 0) return;
            Rlgl.EnableVertexBuffer(buffer);
            Vertices.Attribute(attribute, parts, type, 0, 0);
        }
    }

    // The library drops the names of the materials, which tell the surface of a part.
    private static string[] ReadMaterials(string file)
    {
        using var json = ModelFile.ReadDescription(file);
        return json.RootElement.TryGetProperty("materials", out var materials)
            ? [.. materials.EnumerateArray().Select(m => m.GetProperty("name").GetString()!)]
            : [];
    }
}
