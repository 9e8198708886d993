namespace Moxa.Engine.Drawing;

/// <summary>What all shaders of a world know: values such as the colour of the fog, and switches such as "DISABLE_SHADOWS".</summary>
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
