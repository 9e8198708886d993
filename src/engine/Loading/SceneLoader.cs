using System.Reflection;
using Moxa.Engine.Animation;
using Moxa.Engine.Sound;
using Moxa.Engine.Ui;

namespace Moxa.Engine.Loading;

/// <summary>
/// Builds objects from XML files: scenes, screens and the widgets they are made of. An element is an object with a component,
/// its attributes are the component's <see cref="SceneFieldAttribute"/> members by name. A name that doesn't exist is an error
/// with file and line.
/// </summary>
public sealed class SceneLoader : ISceneSource
{
    private readonly World _world;
    private readonly Dictionary<string, SceneFile?> _widgets = new(StringComparer.OrdinalIgnoreCase);

    public SceneLoader(World world, params ReadOnlySpan<Assembly> components)
    {
        _world = world;
        Values = new(world.Canvases.Theme);
        ReadResources<AudioClip>();
        ReadResources<AnimatorGraph>();
        Vocabulary.Add(typeof(SceneLoader).Assembly);
        var settings = new SettingsReader(Values);
        foreach (var assembly in components)
        {
            Vocabulary.Add(assembly);
            settings.Serve(assembly, world.Resources);
            foreach (var type in assembly.GetTypes()) if (type.IsAssignableTo(typeof(ISceneValue)) && !type.IsAbstract) ReadValues(type);
        }
    }

    public Vocabulary Vocabulary { get; } = new();
    public ValueReader Values { get; }

    /// <summary>Sets the text of a label from its key. If this is null, labels show the key itself.</summary>
    public Action<Label, string>? Translate { get; set; }

    /// <summary>Fills a scene from scenes/NAME.xml or ui/popups/NAME.xml.</summary>
    void ISceneSource.Fill(Scene scene, World world)
    {
        var file = SceneFile.Find($"scenes/{scene.Name}") ?? SceneFile.Find($"ui/popups/{scene.Name}")
            ?? throw new SceneFileException($"There is neither content/scenes/{scene.Name}.xml nor content/ui/popups/{scene.Name}.xml.");
        Fill(file);
    }

    /// <summary>Makes all objects of a scene file, in the scene that is being filled.</summary>
    public void Fill(SceneFile file) => Run(build => build.Scene(file));

    /// <summary>Throws for a mistake in a scene file as loading it would, but runs no hook and keeps no object.</summary>
    public void Check(SceneFile file)
    {
        var build = new SceneBuild(this, _world);
        try
        {
            build.Scene(file);
            build.Check();
        }
        finally { build.Discard(); }
    }

    /// <summary>Makes an object from ui/widgets/NAME.xml or scenes/widgets/NAME.xml. Its hooks run when all of it exists.</summary>
    public SceneObject Create(string widget, SceneObject? parent = null) =>
        Create(FindWidget(widget) ?? throw new SceneFileException($"There is no content/ui/widgets/{widget}.xml."), parent);

    /// <summary>Makes the object that a widget file describes.</summary>
    public SceneObject Create(SceneFile file, SceneObject? parent = null) =>
        Run(build => build.Widget(file, parent, [], new(file), null)) ?? throw file.Error(file.Root, "The file describes no object.");

    /// <summary>Lets attributes refer to resources of this type by name, such as "sounds/CatMeow_1".</summary>
    public void ReadResources<T>() where T : class =>
        Values.Add(
            name => _world.Resources.Load<T>(name) ?? throw new FormatException($"The content has no {typeof(T).Name} of this name."));

    internal SceneFile? FindWidget(string name)
    {
        if (!_widgets.TryGetValue(name, out var file))
        {
            var fileName = $"{char.ToUpperInvariant(name[0])}{name[1..]}";
            _widgets[name] = file = SceneFile.Find($"ui/widgets/{fileName}") ?? SceneFile.Find($"scenes/widgets/{fileName}");
        }
        return file;
    }

    private void ReadValues(Type type)
    {
        var read = type.GetMethod(nameof(ISceneValue.Read))!.CreateDelegate<Func<string, World, object>>();
        Values.Add(type, text => read(text, _world));
    }

    private T Run<T>(Func<SceneBuild, T> make)
    {
        var build = new SceneBuild(this, _world);
        try
        {
            var made = make(build);
            build.Check();
            build.Release();
            return made;
        }
        catch
        {
            build.Discard();
            throw;
        }
    }
}
