using System.Globalization;
using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>
/// Thousands of small static models: grass, flowers, stones. They are listed in a text file of content/scenes, one a line: model, x, y, z,
/// turn in degrees and size. Those under a building are hidden.
/// </summary>
public sealed class Scatter : Renderer
{
    private static readonly Lazy<Shader> _shader = new(() => Shader.Find("Game/BasicModel"));

    private List<(string Model, Matrix4x4 Place)>? _things;

    [SceneField] public string List { get; set; } = "";

    protected override Shader UsualShader => _shader.Value;

    /// <summary>The name of each model and its place in the object's own space. The file is read only once.</summary>
    public IReadOnlyList<(string Model, Matrix4x4 Place)> Read() => _things ??= [.. ReadFile()];

    private IEnumerable<(string Model, Matrix4x4 Place)> ReadFile()
    {
        foreach (var line in File.ReadLines(Path.Combine(ContentFolder.Path, "scenes", List + ".txt")))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length != 6) throw new InvalidDataException($"{List}.txt: '{line}' is not a model with x, y, z, turn and size.");
            float Number(int i) => float.Parse(words[i], CultureInfo.InvariantCulture);
            yield return (words[0], Matrix4x4.CreateScale(Number(5)) * Matrix4x4.CreateRotationY(float.DegreesToRadians(Number(4)))
                * Matrix4x4.CreateTranslation(Number(1), Number(2), Number(3)));
        }
    }
}
