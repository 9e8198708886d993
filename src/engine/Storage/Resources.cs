namespace Moxa.Engine.Storage;

/// <summary>Turns a file into an object. <c>name</c> is the resource's logical name, such as "sounds/CatMeow_1".</summary>
public delegate T ResourceReader<out T>(string name, string path);

/// <summary>
/// The game's content by logical names: folders and a name without extension, such as "models/CatLucky". Each resource is loaded only once.
/// </summary>
public sealed class Resources(string folder)
{
    private readonly List<(Type Type, string Extension, ResourceReader<object> Read)> _readers = [];
    private readonly Dictionary<(string, Type), object?> _known = [];
    private readonly Dictionary<string, object> _loaded = [];

    /// <summary>Says how files with this extension become objects of a type.</summary>
    public void Register<T>(string extension, ResourceReader<T> read) where T : class => Register(typeof(T), extension, read);
    public void Register(Type type, string extension, ResourceReader<object> read) => _readers.Add((type, extension, read));

    /// <summary>The resource of this name and type, or null when there is none.</summary>
    public T? Load<T>(string name) where T : class => (T?)Load(name, typeof(T));

    /// <summary>
    /// Like <see cref="Load{T}"/>, for a type that is known only at run time. With <c>object</c>, the resource may have any type.
    /// </summary>
    public object? Load(string name, Type type)
    {
        if (_known.TryGetValue((name, type), out var known)) return known;
        if (Find(name, type) is { } found && !_loaded.TryGetValue(found.Path, out known))
            _loaded.Add(found.Path, known = found.Read(name, found.Path));
        return _known[(name, type)] = known;
    }

    public async Task<T?> LoadAsync<T>(string name) where T : class => (T?)await LoadAsync(name, typeof(T));

    /// <summary>Reads the file in the background, and then makes the object on the thread that awaits it.</summary>
    public async Task<object?> LoadAsync(string name, Type type)
    {
        // This brings the file into the system's cache, so that making the object doesn't wait for the disk.
        if (!_known.ContainsKey((name, type)) && Find(name, type) is { } found) await Task.Run(() => File.ReadAllBytes(found.Path));
        return Load(name, type);
    }

    /// <summary>Unloads a resource. The next request loads it again.</summary>
    public void Unload(object resource)
    {
        foreach (var (key, value) in _known) if (value == resource) _known.Remove(key);
        foreach (var (path, value) in _loaded) if (value == resource) _loaded.Remove(path);
    }

    public bool HasFolder(string name) => Directory.Exists(Path.Combine(folder, name));

    private (string Path, ResourceReader<object> Read)? Find(string name, Type type)
    {
        foreach (var reader in _readers)
        {
            if (!type.IsAssignableFrom(reader.Type)) continue;
            if (ContentFolder.Find(folder, name + reader.Extension) is { } path) return (path, reader.Read);
        }
        return null;
    }
}
