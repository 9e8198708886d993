namespace Moxa.Engine.Drawing;

/// <summary>
/// The name of a value that shaders read, such as "_Tint". Create it once and keep it, because the constructor searches all names.
/// </summary>
public readonly record struct ShaderProperty
{
    private static readonly Lock _lock = new();
    private static readonly List<string> _names = [];

    public ShaderProperty(string name)
    {
        lock (_lock)
        {
            Id = _names.IndexOf(name);
            if (Id >= 0) return;
            Id = _names.Count;
            _names.Add(name);
        }
    }

    public int Id { get; }
    public string Name { get { lock (_lock) return _names[Id]; } }

    public override string ToString() => Name;
}
