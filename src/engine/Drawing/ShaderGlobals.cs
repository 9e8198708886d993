namespace Moxa.Engine.Drawing;

/// <summary>The values and switches that all shaders of a world share, such as the colour of the fog and "DISABLE_SHADOWS".</summary>
public sealed class ShaderGlobals
{
    private readonly HashSet<string> _keywords = [];

    /// <summary>A value that isn't set keeps the default of its declaration in the shaders.</summary>
    public ShaderValues Values { get; } = new();

    public bool Has(string keyword) => _keywords.Contains(keyword);

    public void Switch(string keyword, bool on)
    {
        if (on) _keywords.Add(keyword);
        else _keywords.Remove(keyword);
    }
}
